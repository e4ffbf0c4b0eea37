# Generates C++ constants from the colours in content/layouts/kit.txt: `grey-text` becomes kit::greyText.

set(kit ${CMAKE_SOURCE_DIR}/content/layouts/kit.txt)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${kit})

set(colours "")
file(STRINGS ${kit} lines ENCODING UTF-8 REGEX "^[a-z-]+: colour=#")
foreach(line IN LISTS lines)
    string(REGEX MATCH "^([a-z-]+): colour=#(..)(..)(..)" _ "${line}")
    set(name ${CMAKE_MATCH_1})
    set(value "0x${CMAKE_MATCH_2}, 0x${CMAKE_MATCH_3}, 0x${CMAKE_MATCH_4}")
    while(name MATCHES "-(.)")
        string(TOUPPER ${CMAKE_MATCH_1} capital)
        string(REPLACE ${CMAKE_MATCH_0} ${capital} name ${name})
    endwhile()
    string(APPEND colours "inline constexpr engine::Colour ${name}{${value}};\n")
endforeach()

# The header is written only if the colours have changed, so that other changes to kit.txt recompile nothing.
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/made/kit_colours.h CONTENT
    "// Made by cmake/kit.cmake.\n#pragma once\n\n#include \"engine/geometry.h\"\n\nnamespace kit {\n${colours}}\n")
# For all targets: sources that are compiled together have no commands of their own in compile_commands.json, so editors
# use the command of another file, perhaps one of the engine.
include_directories(${CMAKE_BINARY_DIR}/made)
