# embed_files(LIBRARY PREFIX FOLDER [COMPRESSED] file...)
#
# Compiles files that the build makes into LIBRARY, as resources below PREFIX. The files are named relative to FOLDER.
# If LIBRARY has no sources, the files go into the programs that link it. Without COMPRESSED, the program can use the
# files where they lie in memory.
function(embed_files library prefix folder)
    set(collection ${library}_${prefix})
    set(compression --compress-algo none)
    if(ARGV3 STREQUAL "COMPRESSED")
        string(APPEND collection _compressed)
        set(compression "")
        list(REMOVE_AT ARGN 0)
    endif()
    set(qrc ${CMAKE_CURRENT_BINARY_DIR}/${collection}.qrc)
    # The paths are relative, because the name of the user's folder may contain signs with a meaning in XML.
    cmake_path(RELATIVE_PATH folder BASE_DIRECTORY ${CMAKE_CURRENT_BINARY_DIR})
    set(entries "")
    foreach(file ${ARGN})
        string(APPEND entries "  <file alias=\"${file}\">${folder}/${file}</file>\n")
    endforeach()
    file(CONFIGURE OUTPUT ${qrc} CONTENT "<RCC>\n <qresource prefix=\"/${prefix}\">\n${entries} </qresource>\n</RCC>\n")

    qt_add_big_resources(object ${qrc} OPTIONS ${compression})
    set_target_properties(rcc_object_${collection} PROPERTIES POSITION_INDEPENDENT_CODE ON)
    add_custom_target(${collection} ALL DEPENDS ${object})

    get_target_property(type ${library} TYPE)
    if(type STREQUAL "SHARED_LIBRARY")
        target_link_libraries(${library} PRIVATE ${object})
    else()
        target_link_libraries(${library} INTERFACE ${object})
    endif()
    add_dependencies(${library} ${collection})
endfunction()
