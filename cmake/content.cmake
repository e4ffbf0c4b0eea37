# Renders pictures, figures and sounds from their text sources into build/content, which all presets share. Sources that
# have not changed are skipped. Tools and tests that run the game depend on `content`. The game itself does not, so that
# it compiles at the same time: ./play builds both.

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

# Adds a build step that runs only when a file that matches READS, or a file or program in AFTER, has changed. The
# step also depends on the folders of the files in READS, so that it runs when one of them is deleted.
function(step name)
    cmake_parse_arguments(PARSE_ARGV 1 step "" "COMMENT" "READS;AFTER;RUNS")
    list(TRANSFORM step_READS PREPEND ${CMAKE_SOURCE_DIR}/)
    file(GLOB_RECURSE files CONFIGURE_DEPENDS ${step_READS})
    set(folders ${files})
    list(TRANSFORM folders REPLACE "/[^/]*$" "")
    list(REMOVE_DUPLICATES folders)
    add_custom_command(OUTPUT ${name}.done
        COMMAND ${step_RUNS}
        COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/${name}.done
        DEPENDS ${files} ${folders} ${step_AFTER}
        WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
        COMMENT ${step_COMMENT})
endfunction()

# All rendering steps depend on this empty file in build/content. Deleting that folder therefore makes the build render
# everything again.
set(marker ${CONTENT}/there)
add_custom_command(OUTPUT ${marker} COMMAND ${CMAKE_COMMAND} -E make_directory ${CONTENT} COMMAND ${CMAKE_COMMAND} -E touch ${marker})

set(python ${Python3_EXECUTABLE} -B)
set(named tools/check_content.py content/*.txt content/*.tsv workshop/sound/*.txt)
set(drawn workshop/*.py workshop/*.svg workshop/*.txt workshop/*.json)
step(references COMMENT "Checking references in the content" READS ${named} ${drawn}
    RUNS ${python} tools/check_content.py --content)
step(names COMMENT "Checking references in the code"
    READS ${named} tools/cpp_source.py engine/*.cpp engine/*.h game/*.cpp game/*.h server/*.cpp server/*.h
    RUNS ${python} tools/check_content.py --code)
step(pictures COMMENT "Painting changed pictures" READS content/pictures/*.txt ${drawn} AFTER ${marker}
    RUNS ${python} workshop/paint.py content/pictures ${CONTENT}/painted)
step(sounds COMMENT "Rendering changed sounds" READS workshop/sound/*.txt workshop/sound/*.py AFTER synth ${marker}
    RUNS ${python} workshop/sound/render.py $<TARGET_FILE:synth> ${CONTENT})
step(packed COMMENT "Packing pictures and sounds" READS content/paths/*.tsv AFTER pack pictures.done sounds.done
    RUNS $<TARGET_FILE:pack> ${CONTENT}/painted . ${CONTENT})
add_custom_target(content DEPENDS references.done names.done packed.done)

add_test(NAME content_checker_finds_errors COMMAND Python3::Interpreter -B ${CMAKE_SOURCE_DIR}/tools/check_content_test.py)
add_test(NAME war_map_is_up_to_date COMMAND Python3::Interpreter -B ${CMAKE_SOURCE_DIR}/tools/warmap.py check)
