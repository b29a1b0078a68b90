# The functions with which rooms.cmake describes the rooms, and how a room is built.

set(least_in_batch 12)    # files of one room that are compiled together, so that their headers are read once
set(most_in_batch 20)
set(most_edited 8)    # with more edited files than this, batches are quicker than compiling each alone

file(GLOB_RECURSE project_files CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}
    ${CMAKE_SOURCE_DIR}/source/*.cpp ${CMAKE_SOURCE_DIR}/source/*.h ${CMAKE_SOURCE_DIR}/tests/*.cpp)

# setup/list-edited lists the files that are being edited; each of them is compiled alone, which takes a few seconds.
set(edited_list ${CMAKE_BINARY_DIR}/edited-files)
if(NOT EXISTS ${edited_list})
    file(TOUCH ${edited_list})
endif()
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${edited_list})
file(STRINGS ${edited_list} edited_files)
list(LENGTH edited_files edited_count)
if(edited_count GREATER most_edited)
    set(edited_files "")
endif()

# room(Engine/Data USES Other/Room LIBRARIES library): source/Engine/Data becomes the library Engine.Data, and
# tests/Engine/Data the program Engine.Data.Tests. A sub-folder that is a room itself is left out.
# TESTED_WITH: further rooms that its tests need, such as those whose classes its assets name.
# TEST_PARTS: so many processes share its tests, when they take minutes.
function(room PLACE)
    cmake_parse_arguments(ROOM "" "TEST_PARTS" "USES;LIBRARIES;TESTED_WITH" ${ARGN})
    set(rooms ${rooms} ${PLACE} PARENT_SCOPE)
    foreach(key USES LIBRARIES TESTED_WITH TEST_PARTS)
        set(${key}_${PLACE} ${ROOM_${key}} PARENT_SCOPE)
    endforeach()
endfunction()

# tool(bench USES Some/Room): tools/code/bench.cpp becomes a program; ./tools/bench builds and runs it.
function(tool NAME)
    cmake_parse_arguments(TOOL "" "" "USES" ${ARGN})
    list(TRANSFORM TOOL_USES REPLACE "/" ".")
    add_executable(${NAME} ${CMAKE_SOURCE_DIR}/tools/code/${NAME}.cpp)
    target_link_libraries(${NAME} PRIVATE ${TOOL_USES})
endfunction()

# The files of a room below `top`, which is source or tests.
function(files_of_room result top place)
    set(files ${project_files})
    list(FILTER files INCLUDE REGEX "^${top}/${place}/")
    foreach(other IN LISTS rooms)
        if(other MATCHES "^${place}/")
            list(FILTER files EXCLUDE REGEX "^${top}/${other}/")
        endif()
    endforeach()
    set(${result} ${files} PARENT_SCOPE)
endfunction()

# What the compiler is given for some files of a room: generated files that each include a batch. They name no absolute
# path, so that the compiler cache serves every checkout.
function(batches_of result)
    set(files ${ARGN})
    list(FILTER files INCLUDE REGEX "\\.cpp$")
    list(FILTER files EXCLUDE REGEX "/Main\\.cpp$")
    if(COMPILE_ALONE)
        list(TRANSFORM files PREPEND ${CMAKE_SOURCE_DIR}/)
        set(${result} ${files} PARENT_SCOPE)
        return()
    endif()

    # A batch ends with a folder where it can, and has the name of its first file: then a new file changes few others.
    set(units "")
    set(batches "")
    set(last_folder "")
    set(count 0)
    foreach(file IN LISTS files)
        cmake_path(GET file PARENT_PATH folder)
        if(NOT batches OR count EQUAL most_in_batch OR
                (count GREATER_EQUAL least_in_batch AND NOT folder STREQUAL last_folder))
            string(REPLACE "/" "." batch ${file})
            list(APPEND batches ${batch})
            set(text_${batch} "")
            set(count 0)
        endif()
        set(last_folder ${folder})
        math(EXPR count "${count} + 1")
        if(file IN_LIST edited_files)
            list(APPEND units ${CMAKE_SOURCE_DIR}/${file})
        else()
            string(REGEX REPLACE "^[^/]+/(.+)$" "\\1" included ${file})
            string(APPEND text_${batch} "#include \"${included}\"\n")
        endif()
    endforeach()
    foreach(batch IN LISTS batches)
        file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/batches/${batch} CONTENT "${text_${batch}}" @ONLY)
        list(APPEND units ${CMAKE_BINARY_DIR}/batches/${batch})
    endforeach()
    set(${result} ${units} PARENT_SCOPE)
endfunction()

# Makes NAME.pch of the standard headers, which are read once then, not for every batch. OPTION...: what the rooms that
# use it are compiled with, beside the options of all. It names no path of the checkout either: the compiler works in /
# and gets the list of headers on its standard input.
function(precompile_headers NAME)
    string(TOUPPER "${CMAKE_BUILD_TYPE}" type)
    separate_arguments(flags NATIVE_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
    get_directory_property(options COMPILE_OPTIONS)
    set(headers ${CMAKE_SOURCE_DIR}/setup/standard-headers.h)
    set(made ${CMAKE_BINARY_DIR}/${NAME}.pch)
    add_custom_command(OUTPUT ${made} DEPENDS ${headers} DEPFILE ${made}.d
        COMMAND ${CMAKE_CXX_COMPILER} ${flags} ${options} ${ARGN} -std=c++20 -x c++-header - -o ${made}
            -Xclang -fno-pch-timestamp -fpch-instantiate-templates -MD -MT ${NAME}.pch -MF ${made}.d < ${headers}
        WORKING_DIRECTORY / COMMENT "Reading the standard headers")
    add_custom_target(${NAME} DEPENDS ${made})
endfunction()

function(use_headers target NAME)
    target_compile_options(${target} PRIVATE "SHELL:-include-pch ${NAME}.pch")
    add_dependencies(${target} ${NAME})
endfunction()

# A room may include from itself, from the rooms it uses, and from what those may include from.
function(granted_to result place)
    set(granted ${place})
    set(open ${place})
    while(open)
        list(POP_FRONT open next)
        foreach(used IN LISTS USES_${next})
            if(used STREQUAL place)
                message(FATAL_ERROR "The rooms ${place} and ${next} use each other")
            elseif(NOT used IN_LIST granted)
                list(APPEND granted ${used})
                list(APPEND open ${used})
            endif()
        endforeach()
    endwhile()
    set(${result} ${granted} PARENT_SCOPE)
endfunction()

function(add_include_check place name files)
    granted_to(granted ${place})
    set(check ${CMAKE_BINARY_DIR}/grants/${name})
    list(TRANSFORM files PREPEND ${CMAKE_SOURCE_DIR}/)
    file(CONFIGURE OUTPUT ${check}.cmake @ONLY CONTENT
        "set(place ${place})\nset(rooms ${rooms})\nset(granted ${granted})\nset(files \"${files}\")\n")
    add_custom_command(OUTPUT ${check}.checked
        COMMAND ${CMAKE_COMMAND} -DCHECK=${check} -P ${CMAKE_SOURCE_DIR}/setup/check-includes.cmake
        DEPENDS ${files} ${check}.cmake COMMENT "Checking what ${place} includes" VERBATIM)
    # A target of its own: among the library's sources it would wait for all libraries below, and the library for it.
    add_custom_target(${name}.Includes DEPENDS ${check}.checked)
    add_dependencies(${name} ${name}.Includes)
endfunction()

function(add_room_library place name)
    files_of_room(files source ${place})
    batches_of(units ${files})
    if(units)
        add_library(${name} ${units})
        set(kind PUBLIC)
    else()
        add_library(${name} INTERFACE)
        set(kind INTERFACE)
    endif()
    list(TRANSFORM USES_${place} REPLACE "/" "." OUTPUT_VARIABLE uses)
    target_include_directories(${name} ${kind} ${CMAKE_SOURCE_DIR}/source)
    target_link_libraries(${name} ${kind} ${uses})
    # A library stays inside the room that names it: the flags of the rooms above, and their cached objects, stay the same.
    if(units)
        target_link_libraries(${name} PRIVATE ${LIBRARIES_${place}})
        if(SANITIZE AND place MATCHES "${busy_rooms}")
            target_compile_options(${name} PRIVATE -O1)
            use_headers(${name} optimised-headers)
        else()
            use_headers(${name} headers)
        endif()
        if(NOT place MATCHES "${busy_rooms}")
            target_compile_options(${name} PRIVATE $<$<CONFIG:Release>:-O1>)
        endif()
    endif()
    if(files)
        add_include_check(${place} ${name} "${files}")
    endif()
endfunction()

function(add_room_tests place name)
    files_of_room(files tests ${place})
    batches_of(units ${files})
    if(NOT units)
        return()
    endif()
    list(TRANSFORM TESTED_WITH_${place} REPLACE "/" "." OUTPUT_VARIABLE with)
    add_executable(${name}.Tests ${units})
    target_include_directories(${name}.Tests PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    target_link_libraries(${name}.Tests PRIVATE ${name} ${with} ${LIBRARIES_${place}} GTest::gtest_main)
    # A failure names its file from the project's root. With a whole path, what the compiler cache hands over would name
    # the checkout that it was compiled in.
    target_compile_options(${name}.Tests PRIVATE -fmacro-prefix-map=${CMAKE_SOURCE_DIR}/=)
    use_headers(${name}.Tests headers)
    add_dependencies(${name}.Tests made-sounds)
    if(NOT TEST_PARTS_${place})
        add_test(NAME ${name} COMMAND ${name}.Tests WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        return()
    endif()
    math(EXPR last "${TEST_PARTS_${place}} - 1")
    foreach(part RANGE ${last})    # the longest tests, so they begin first
        add_test(NAME ${name}.Part${part} COMMAND ${name}.Tests WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        set_tests_properties(${name}.Part${part} PROPERTIES COST 100
            ENVIRONMENT "GTEST_TOTAL_SHARDS=${TEST_PARTS_${place}};GTEST_SHARD_INDEX=${part}")
    endforeach()
endfunction()

# Makes the targets, once every room is known.
function(build_rooms)
    foreach(place IN LISTS rooms)
        foreach(used IN LISTS USES_${place} TESTED_WITH_${place})
            if(NOT used IN_LIST rooms)
                message(FATAL_ERROR "${place} names the room ${used}, which setup/rooms.cmake does not have")
            endif()
        endforeach()
    endforeach()
    precompile_headers(headers)
    if(SANITIZE)
        precompile_headers(optimised-headers -O1)
    endif()
    foreach(place IN LISTS rooms)
        string(REPLACE "/" "." name ${place})
        add_room_library(${place} ${name})
        if(TESTS)
            add_room_tests(${place} ${name})
        endif()
    endforeach()
endfunction()
