# One library a room, linked only to the rooms it may use. Arrows go one way:
# App -> Meta, Gameplay, MiniGames -> Common -> Framework -> Engine.

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(nlohmann_json REQUIRED)
find_package(ZLIB REQUIRED)
find_package(OpenSSL REQUIRED)
pkg_check_modules(SDL REQUIRED IMPORTED_TARGET sdl2 SDL2_image)
pkg_check_modules(FREETYPE REQUIRED IMPORTED_TARGET freetype2)
pkg_check_modules(SOUND REQUIRED IMPORTED_TARGET openal vorbisfile)
pkg_check_modules(VORBIS REQUIRED IMPORTED_TARGET vorbisenc vorbis ogg)

# room(Engine/Base USES Other/Room LIBRARIES library): source/Engine/Base becomes the library Engine.Base,
# tests/Engine/Base the program Engine.Base.Tests. TESTED_WITH: rooms above it that the assets in its tests name classes of.
function(room PLACE)
    cmake_parse_arguments(ROOM "" "" "USES;LIBRARIES;TESTED_WITH" ${ARGN})
    string(REPLACE "/" "." name ${PLACE})
    list(TRANSFORM ROOM_USES REPLACE "/" ".")
    list(TRANSFORM ROOM_TESTED_WITH REPLACE "/" ".")

    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/source/${PLACE}/*.cpp)
    list(FILTER sources EXCLUDE REGEX "/Main.cpp$")
    if(sources)
        add_library(${name} STATIC ${sources})
        set(kind PUBLIC)
    else()
        add_library(${name} INTERFACE)
        set(kind INTERFACE)
    endif()
    target_include_directories(${name} ${kind} ${CMAKE_SOURCE_DIR}/source)
    target_link_libraries(${name} ${kind} ${ROOM_USES} ${ROOM_LIBRARIES})

    file(GLOB_RECURSE tests CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${PLACE}/*.cpp)
    if(TESTS AND tests)
        find_package(GTest REQUIRED)
        add_executable(${name}.Tests ${tests})
        target_include_directories(${name}.Tests PRIVATE ${CMAKE_SOURCE_DIR}/tests)
        target_link_libraries(${name}.Tests PRIVATE ${name} ${ROOM_TESTED_WITH} GTest::gtest_main)
        add_test(NAME ${name} COMMAND ${name}.Tests WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    endif()
endfunction()

enable_testing()

room(Engine/Base LIBRARIES Threads::Threads)
room(Engine/Data USES Engine/Base LIBRARIES nlohmann_json::nlohmann_json ZLIB::ZLIB)
room(Engine/Tasks USES Engine/Base)
room(Engine/Services USES Engine/Tasks)
room(Engine/Scene USES Engine/Services Engine/Data)
room(Engine/Motion USES Engine/Draw)
room(Engine/Draw USES Engine/Scene LIBRARIES PkgConfig::SDL PkgConfig::FREETYPE)
room(Engine/Interface USES Engine/Draw Engine/Motion)
room(Engine/Sound USES Engine/Scene LIBRARIES PkgConfig::SOUND)

room(Framework USES Engine/Scene LIBRARIES OpenSSL::Crypto ZLIB::ZLIB)
target_link_options(Framework PUBLIC -rdynamic)  # crash reports name functions
room(Common USES Framework Engine/Interface Engine/Sound)
room(Gameplay/Core USES Engine/Services Engine/Data)
target_compile_options(Gameplay.Core PRIVATE "SHELL:-mllvm -inline-threshold=1500")    # it plays millions of games, and is small
room(Gameplay/Simulation USES Gameplay/Core)
room(Gameplay/Pieces USES Gameplay/Core Common TESTED_WITH Gameplay/Animation)
room(Gameplay/Visual USES Gameplay/Pieces TESTED_WITH Gameplay/Animation)
room(Gameplay/Animation USES Gameplay/Visual)
room(Gameplay/UI USES Gameplay/Animation)
room(Meta USES Common)
room(App USES Gameplay/UI Gameplay/Simulation Meta)

# The game's sounds are made by a program, once for all builds.
add_executable(sounds ${CMAKE_SOURCE_DIR}/tools/code/sounds.cpp)
target_compile_options(sounds PRIVATE -O2 -fno-sanitize=all)
target_link_options(sounds PRIVATE -fno-sanitize=all)
target_link_libraries(sounds PRIVATE PkgConfig::VORBIS Threads::Threads)
set(made ${CMAKE_SOURCE_DIR}/build/sounds/made-from)
add_custom_command(OUTPUT ${made} COMMAND sounds ${CMAKE_SOURCE_DIR}/build/sounds ${CMAKE_SOURCE_DIR}/tools/code/sounds.cpp
    DEPENDS sounds COMMENT "Making the sounds")
add_custom_target(made-sounds DEPENDS ${made})
add_dependencies(Common made-sounds)

add_executable(game source/App/Main.cpp)
target_link_libraries(game PRIVATE App)

# tool(bench USES Some/Room): tools/code/bench.cpp becomes a program; ./tools/bench builds and runs it.
function(tool NAME)
    cmake_parse_arguments(TOOL "" "" "USES" ${ARGN})
    list(TRANSFORM TOOL_USES REPLACE "/" ".")
    add_executable(${NAME} ${CMAKE_SOURCE_DIR}/tools/code/${NAME}.cpp)
    target_link_libraries(${NAME} PRIVATE ${TOOL_USES})
endfunction()

tool(simulate USES Gameplay/Simulation)
tool(bench USES App)
if(FUZZ)
    tool(fuzz-documents USES Framework)
    target_link_options(fuzz-documents PRIVATE -fsanitize=fuzzer)
endif()

# What must not compile does not.
if(TESTS)
    add_test(NAME Refused COMMAND ${CMAKE_CXX_COMPILER} -std=c++20 -fsyntax-only -Xclang -verify
        -Xclang -verify-ignore-unexpected=note -I${CMAKE_SOURCE_DIR}/source ${CMAKE_SOURCE_DIR}/tests/Refused.cpp)
endif()
