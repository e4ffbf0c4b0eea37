# What the game is given to show and to play: painted, played and packed from text into build/content, where all
# presets find it. What has not changed is skipped. Whoever runs the game or its tests depends on the target `content`.

set(CONTENT ${CMAKE_SOURCE_DIR}/build/content)

find_package(Python3 3.11 REQUIRED COMPONENTS Interpreter)
foreach(tool rsvg-convert oggenc)
    find_program(TOOL_${tool} ${tool} REQUIRED)
endforeach()

file(GLOB pack_sources tools/pack/*.cpp)
add_executable(pack ${pack_sources})
target_link_libraries(pack PRIVATE nlohmann_json::nlohmann_json PkgConfig::SDL2)

add_executable(synth workshop/sound/synth.cpp)
target_compile_options(synth PRIVATE -O3 -ffast-math -w)

add_custom_target(content
    COMMAND Python3::Interpreter -B tools/check_content.py # nothing is built that names what is not there
    COMMAND Python3::Interpreter -B workshop/paint.py content/pictures ${CONTENT}/painted
    COMMAND Python3::Interpreter -B workshop/sound/render.py $<TARGET_FILE:synth> ${CONTENT}
    COMMAND pack ${CONTENT}/painted . ${CONTENT}
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
    COMMENT "Checking references, painting and packing what has changed"
    USES_TERMINAL)

add_test(NAME content_checker COMMAND Python3::Interpreter -B ${CMAKE_SOURCE_DIR}/tools/check_content_test.py)
add_test(NAME war_map COMMAND Python3::Interpreter -B ${CMAKE_SOURCE_DIR}/tools/warmap.py check)
