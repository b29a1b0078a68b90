# Fails when a file of a room includes from a room that rooms.cmake has not granted it. The build runs it for each room.
cmake_minimum_required(VERSION 3.25)
include(${CHECK}.cmake)    # place, rooms, granted, files

foreach(file IN LISTS files)
    file(STRINGS ${file} lines REGEX "^#include \"")
    foreach(line IN LISTS lines)
        string(REGEX REPLACE "^#include \"([^\"]*)\".*" "\\1" included "${line}")
        cmake_path(GET included PARENT_PATH room)
        while(room AND NOT room IN_LIST rooms)
            cmake_path(GET room PARENT_PATH room)
        endwhile()
        if(NOT room IN_LIST granted)
            message(SEND_ERROR "${file} includes ${included}, but setup/rooms.cmake does not let ${place} use that room")
            set(refused TRUE)
        endif()
    endforeach()
endforeach()

if(NOT refused)
    file(TOUCH ${CHECK}.checked)
endif()
