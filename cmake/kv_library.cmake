# kv_library(NAME [ADDON] [LINK library...])
#
# Makes the shared library NAME from all sources below the calling folder, except those in tests/. So a new file needs
# no entry anywhere. ADDON puts the library where the editor looks for its add-ons.
function(kv_library name)
    cmake_parse_arguments(PARSE_ARGV 1 arg "ADDON" "" "LINK")
    file(GLOB_RECURSE sources RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} CONFIGURE_DEPENDS *.cpp *.h)
    list(FILTER sources EXCLUDE REGEX "^(.*/)?tests/")

    set(folder ${CMAKE_BINARY_DIR}/bin)
    if(arg_ADDON)
        string(APPEND folder /Plugins)
        set_property(GLOBAL APPEND PROPERTY ADD_ONS ${name})
    endif()
    add_library(${name} SHARED ${sources})
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR}/platform)
    target_link_libraries(${name} PUBLIC Qt6::Widgets Threads::Threads ${arg_LINK})
    # With the sanitizers, libraries may have undefined symbols: the program has the sanitizers' functions.
    if(NOT CMAKE_CXX_FLAGS MATCHES "-fsanitize")
        target_link_options(${name} PRIVATE LINKER:-z,defs)
    endif()
    set_target_properties(${name} PROPERTIES
        PREFIX ""
        LIBRARY_OUTPUT_DIRECTORY ${folder})
    kv_forms(${name})
    kv_notice_new_headers(${name} ${sources})
endfunction()

# Makes ui_NAME.h from every forms/NAME.ui, for the library and its tests. CMake's own AUTOUIC is not used: it looks for
# the result in another folder, so it would compile the pages only with the second build after a form was changed.
# all_forms.h includes all of them, for tests of all forms.
function(kv_forms target)
    file(GLOB forms CONFIGURE_DEPENDS forms/*.ui)
    if(forms)
        qt_wrap_ui(headers ${forms})
        target_sources(${target} PRIVATE ${headers})
        target_include_directories(${target} PUBLIC ${CMAKE_CURRENT_BINARY_DIR})

        set(includes "")
        set(uses "")
        foreach(form ${forms})
            cmake_path(GET form STEM name)
            string(APPEND includes "#include \"ui_${name}.h\"\n")
            string(APPEND uses " use(${name})")
        endforeach()
        file(CONFIGURE OUTPUT all_forms.h CONTENT "${includes}\n#define FOR_ALL_FORMS(use)${uses}\n")
    endif()
endfunction()

# CMake doesn't look for Qt's macros in a new header or test, unless something else has changed, too. So this makes it
# look at all files again whenever the list of sources has changed.
function(kv_notice_new_headers target)
    set(list ${CMAKE_CURRENT_BINARY_DIR}/${target}_sources.txt)
    set(before "")
    if(EXISTS ${list})
        file(READ ${list} before)
    endif()
    if(NOT before STREQUAL "${ARGN}")
        file(WRITE ${list} "${ARGN}")
        file(REMOVE ${CMAKE_CURRENT_BINARY_DIR}/${target}_autogen/timestamp)
    endif()
endfunction()
