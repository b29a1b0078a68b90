# One library a room. A room may include only from the rooms it uses, and from those that they use; the build checks it.
# Arrows go one way:  App -> Meta -> Gameplay, MiniGames -> Common -> Framework, Board -> Engine.

include(${CMAKE_CURRENT_LIST_DIR}/room-functions.cmake)

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(nlohmann_json REQUIRED)
find_package(ZLIB REQUIRED)
find_package(OpenSSL REQUIRED)
find_package(CURL REQUIRED)
find_package(SQLite3 REQUIRED)
pkg_check_modules(SDL REQUIRED IMPORTED_TARGET sdl2 SDL2_image)
pkg_check_modules(FREETYPE REQUIRED IMPORTED_TARGET freetype2)
pkg_check_modules(BOX2D REQUIRED IMPORTED_TARGET box2d)
pkg_check_modules(SOUND REQUIRED IMPORTED_TARGET openal vorbisfile)
pkg_check_modules(VORBIS REQUIRED IMPORTED_TARGET vorbisenc vorbis ogg)
if(NOT SANITIZE)  # which brings a heap of its own
    pkg_check_modules(JEMALLOC REQUIRED IMPORTED_TARGET jemalloc)
    set(heap PkgConfig::JEMALLOC)
endif()
if(TESTS)
    find_package(GTest REQUIRED)
endif()

room(Engine/Base LIBRARIES Threads::Threads ${heap})
room(Engine/Data USES Engine/Base LIBRARIES nlohmann_json::nlohmann_json ZLIB::ZLIB)
room(Engine/Tasks USES Engine/Base)
room(Engine/Services USES Engine/Tasks)
room(Engine/Scene USES Engine/Services Engine/Data)
room(Engine/Draw USES Engine/Scene LIBRARIES PkgConfig::SDL PkgConfig::FREETYPE)
room(Engine/Motion USES Engine/Draw)
room(Engine/Interface USES Engine/Motion LIBRARIES PkgConfig::SDL)
room(Engine/Physics USES Engine/Interface LIBRARIES PkgConfig::BOX2D)
room(Engine/Sound USES Engine/Services Engine/Data LIBRARIES PkgConfig::SOUND)

room(Engine/Web USES Engine/Services Engine/Data LIBRARIES CURL::libcurl)

room(Board USES Engine/Services Engine/Data)
room(Board/Simulation USES Board TEST_PARTS 2)

room(Framework USES Engine/Scene Engine/Web LIBRARIES OpenSSL::Crypto ZLIB::ZLIB)

room(Server USES Framework LIBRARIES SQLite::SQLite3 OpenSSL::Crypto)
room(Server/Network USES Server)    # slow to compile, and the game does not need it

room(Gameplay/Reports USES Board/Simulation Framework)

room(Common USES Framework Board Engine/Interface Engine/Sound)

room(Common/Menu USES Common TESTED_WITH App)

room(Common/Progress USES Common/Menu TESTED_WITH App)

room(Common/Tutorial USES Common/Menu)

room(Common/Push USES Common/Menu TESTED_WITH App)
room(Common/Analytics USES Common/Progress TESTED_WITH App)
room(Common/Ads USES Common/Analytics TESTED_WITH App)

room(Common/Shop USES Common/Analytics Common/Tutorial TESTED_WITH App)

room(Gameplay/Pieces USES Common TESTED_WITH Gameplay/Launches)
room(Gameplay/Visual USES Gameplay/Pieces Common/Analytics TESTED_WITH Gameplay/Launches TEST_PARTS 4)
room(Gameplay/Launches USES Gameplay/Visual)
room(Gameplay/UI USES Gameplay/Launches Gameplay/Reports Common/Shop Common/Ads Common/Push)

room(Gameplay/Merge USES Gameplay/UI TESTED_WITH App)

room(MiniGames/Arcade USES Common/Analytics Engine/Physics TESTED_WITH App)
room(MiniGames/Flappy USES MiniGames/Arcade TESTED_WITH App)
room(MiniGames/FruitKnife USES MiniGames/Arcade TESTED_WITH App)
room(MiniGames/JumpUp USES MiniGames/Arcade TESTED_WITH App)
room(MiniGames/JumpUpDirection USES MiniGames/Arcade TESTED_WITH App)
room(MiniGames/RatCatcher USES MiniGames/Arcade TESTED_WITH App)
room(MiniGames/SaveBird USES MiniGames/Arcade TESTED_WITH App)
room(MiniGames/Bakery USES MiniGames/Arcade Common/Tutorial TESTED_WITH App)
room(MiniGames/Feeder USES MiniGames/Arcade TESTED_WITH App)
room(MiniGames/PatternRepeater USES MiniGames/Arcade TESTED_WITH App)
room(MiniGames/SelectThree USES MiniGames/Arcade TESTED_WITH App)
room(MiniGames/WitchYouSaw USES MiniGames/Arcade TESTED_WITH App)
room(MiniGames/TargetSelector USES MiniGames/Arcade TESTED_WITH App)

room(Meta/Boot USES Common/Analytics TESTED_WITH App)

room(Meta/Widgets USES Common/Menu TESTED_WITH App)
room(Meta/Rewards USES Meta/Widgets Common/Progress TESTED_WITH App)

room(Meta/Play USES Meta/Rewards Common/Shop)

room(Meta/Areas USES Common/Progress TESTED_WITH App)

room(Meta/Chest USES Meta/Rewards)
room(Meta/Daily USES Meta/Rewards)

room(Meta/Pass USES Meta/Rewards Common/Shop)
room(Meta/Madness USES Meta/Rewards TESTED_WITH App)

room(Meta/Leaderboard USES Meta/Widgets)

room(Meta/Teams USES Meta/Widgets TESTED_WITH App Server/Network)

room(Meta/Account USES Meta/Rewards Common/Shop TESTED_WITH App)
room(Meta/Profile USES Meta/Account)
room(Meta/Friends USES Meta/Account Meta/Leaderboard TESTED_WITH App Server/Network)

room(Meta/Tournament USES Meta/Leaderboard Meta/Daily TESTED_WITH App)

room(Meta/Tutorial USES Meta/Daily Common/Tutorial)

room(Meta/Merge USES Meta/Areas Meta/Tutorial Gameplay/Merge)

room(Meta/Home USES Meta/Play Meta/Chest Meta/Pass Meta/Madness Meta/Account Meta/Tournament Meta/Merge
    MiniGames/Arcade TESTED_WITH App)

# Ready for use, and in the gallery only.
room(App/Gallery/Parts USES Gameplay/Launches MiniGames/Arcade Common/Push)

room(App USES App/Gallery/Parts Meta/Home Meta/Boot Meta/Teams Meta/Profile Meta/Friends Board/Simulation Server
    MiniGames/Flappy
    MiniGames/FruitKnife
    MiniGames/JumpUp
    MiniGames/JumpUpDirection
    MiniGames/RatCatcher
    MiniGames/SaveBird
    MiniGames/Bakery
    MiniGames/Feeder
    MiniGames/PatternRepeater
    MiniGames/SelectThree
    MiniGames/WitchYouSaw
    MiniGames/TargetSelector
    LIBRARIES PkgConfig::SDL TESTED_WITH Server/Network TEST_PARTS 4)

# The game's sounds are made by a program, once for all builds.
add_executable(sounds ${CMAKE_SOURCE_DIR}/tools/code/sounds.cpp)
target_compile_options(sounds PRIVATE -O2 -fno-sanitize=all)
target_link_options(sounds PRIVATE -fno-sanitize=all)
target_link_libraries(sounds PRIVATE PkgConfig::VORBIS Threads::Threads)
set(made ${CMAKE_SOURCE_DIR}/build/sounds/made-from)
add_custom_command(OUTPUT ${made} COMMAND sounds ${CMAKE_SOURCE_DIR}/build/sounds ${CMAKE_SOURCE_DIR}/tools/code/sounds.cpp
    DEPENDS sounds COMMENT "Making the sounds" VERBATIM)
add_custom_target(made-sounds DEPENDS ${made})

enable_testing()
# Where the game and the tests spend their time. In the game these are fully optimised and the others have -O1, which
# builds faster; in the tests these have -O1 and the others nothing.
set(busy_rooms "^(Engine/|Board)|^Gameplay/(Pieces|Visual|Launches)$")
build_rooms()
target_link_options(Framework PUBLIC -rdynamic)  # crash reports name functions
target_compile_options(Board PRIVATE "SHELL:-mllvm -inline-threshold=1500")    # it plays millions of games, and is small

# The commit stands in a file beside the game, so that a new one compiles nothing.
add_custom_target(commit COMMAND ${CMAKE_SOURCE_DIR}/setup/name-commit ${CMAKE_BINARY_DIR}/commit VERBATIM)

add_executable(game source/App/Main.cpp)
target_link_libraries(game PRIVATE App PkgConfig::SDL)
add_dependencies(game made-sounds commit)

tool(simulate USES Gameplay/Reports)
tool(serve USES Server/Network)
tool(bench USES App)
add_dependencies(bench made-sounds)
tool(tour USES App)
add_dependencies(tour made-sounds)
if(FUZZ)
    tool(fuzz-documents USES Framework)
    target_link_options(fuzz-documents PRIVATE -fsanitize=fuzzer)
endif()

# Every tour is a test of its own: ./test -R Tour.level
if(TESTS)
    file(GLOB tours CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/tours/*.txt)
    foreach(tour IN LISTS tours)
        cmake_path(GET tour STEM name)
        add_test(NAME Tour.${name} COMMAND tour ${name} --jobs 1 WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    endforeach()
    # Some once more, with a server whose answers and sockets come late, in both builds.
    set(late --slow-server 1 --language en --jobs 1)
    add_test(NAME Tour.slow-server COMMAND tour ${late} team-roles tournament-teams
        WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    add_test(NAME Tour.slow-online-build
        COMMAND tour ${late} --online-build chat menu-tutorials merge merge-completed play quick-fingers
        WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})

    # What must not compile does not.
    add_test(NAME Refused COMMAND ${CMAKE_CXX_COMPILER} -std=c++20 -fsyntax-only -Xclang -verify
        -Xclang -verify-ignore-unexpected=note -I${CMAKE_SOURCE_DIR}/source ${CMAKE_SOURCE_DIR}/tests/Refused.cpp)
endif()
