# Precompiles headers that nearly every file includes, together with those of earlier calls, for all folders that are
# added below this call, and for their tests. The headers must be stable: a change to one of them, or to a header that
# it includes, rebuilds all those folders. OF: a folder below this call whose own headers are among them.
#
# The targets NAME and NAME_tests also have the sanitizers' options, for programs to link.
function(precompile_from_here name)
    cmake_parse_arguments(ARG "" "OF" "USES;HEADERS;TEST_HEADERS" ${ARGN})
    list(APPEND precompiled_headers ${ARG_HEADERS})
    list(APPEND precompiled_test_headers ${ARG_TEST_HEADERS})
    foreach(target ${name} ${name}_tests)
        add_library(${target} OBJECT EXCLUDE_FROM_ALL ${CMAKE_SOURCE_DIR}/cmake/SanitizerOptions.cpp)
        target_link_libraries(${target} PRIVATE ${ARG_USES})
        if(ARG_OF)
            target_include_directories(${target} PRIVATE ${CMAKE_BINARY_DIR}/include/${ARG_OF})
        endif()
        target_precompile_headers(${target} PRIVATE ${precompiled_headers})
    endforeach()
    target_link_libraries(${name}_tests PRIVATE test_options)
    target_precompile_headers(${name}_tests PRIVATE ${precompiled_test_headers})
    set(precompiled ${name} PARENT_SCOPE)
    set(precompiled_headers ${precompiled_headers} PARENT_SCOPE)
    set(precompiled_test_headers ${precompiled_test_headers} PARENT_SCOPE)
    set_property(GLOBAL APPEND PROPERTY PRECOMPILED ${name})
endfunction()

# Finds the precompiled headers for a program that uses these folders: the largest set that one of them was built with.
function(find_precompiled result)
    get_property(all GLOBAL PROPERTY PRECOMPILED)
    set(richest 0)
    foreach(used ${ARGN})
        get_target_property(with ${used} PRECOMPILED)
        list(FIND all "${with}" place)
        if(place GREATER richest)
            set(richest ${place})
        endif()
    endforeach()
    list(GET all ${richest} name)
    set(${result} ${name} PARENT_SCOPE)
endfunction()

# With sanitizers only those files are optimised in which the tests spend much of their time: the others build faster
# without. Both use the same precompiled headers, although the macro __OPTIMIZE__ differs.
if(SANITIZE)
    set(always_optimized -O2 -Xclang -fno-validate-pch)
endif()

# Makes a folder of src/ a library of the same name, with _ for each / in it. Its headers are included through a link
# in a folder that has nothing else, so the compiler finds only headers of the folders that are listed under USES, and
# of those that they use. Folders within it that were added before it stay libraries of their own. OPTIMIZE: patterns
# of its files that are optimised even with sanitizers.
function(add_folder path)
    cmake_parse_arguments(ARG "" "AT" "USES;OPTIMIZE" ${ARGN})
    string(REPLACE / _ name ${path})
    if(NOT ARG_AT)
        set(ARG_AT src/${path})
    endif()
    foreach(used ${ARG_USES}) # so there are no circles
        if(NOT TARGET ${used})
            message(FATAL_ERROR "${path} uses ${used}, which is not listed above it.")
        endif()
    endforeach()
    set(links ${CMAKE_BINARY_DIR}/include/${name})
    cmake_path(GET path PARENT_PATH parent)
    file(MAKE_DIRECTORY ${links}/${parent})
    file(CREATE_LINK ${CMAKE_SOURCE_DIR}/${ARG_AT} ${links}/${path} SYMBOLIC)

    file(GLOB_RECURSE sources RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${ARG_AT}/*.cpp)
    get_property(inner_folders GLOBAL PROPERTY INNER_FOLDERS)
    foreach(inner ${inner_folders})
        list(FILTER sources EXCLUDE REGEX "^${inner}/")
    endforeach()
    if(parent)
        set_property(GLOBAL APPEND PROPERTY INNER_FOLDERS ${ARG_AT})
    endif()
    if(NOT sources) # nothing but headers
        add_library(${name} INTERFACE)
        target_include_directories(${name} INTERFACE ${links})
        target_link_libraries(${name} INTERFACE ${ARG_USES})
        return()
    endif()
    add_library(${name} STATIC ${sources})
    target_include_directories(${name} PUBLIC ${links})
    target_link_libraries(${name} PUBLIC ${ARG_USES})
    target_precompile_headers(${name} REUSE_FROM ${precompiled})
    if(ARG_OPTIMIZE)
        list(TRANSFORM ARG_OPTIMIZE PREPEND ${CMAKE_SOURCE_DIR}/${ARG_AT}/)
        file(GLOB_RECURSE optimized ${ARG_OPTIMIZE})
        set_source_files_properties(${optimized} PROPERTIES COMPILE_OPTIONS "${always_optimized}")
    endif()
    set_target_properties(${name} PROPERTIES PRECOMPILED ${precompiled})
endfunction()

# Generates message classes from the schemas of a folder of src/, in a library of their own: NAME_messages. They are
# never committed. Their headers are included like the folder's own, as "protocol/common.pb.h", but as system headers,
# so that they raise no warnings.
function(add_messages name)
    set(schema_folder ${CMAKE_SOURCE_DIR}/src/${name})
    set(class_folder ${CMAKE_BINARY_DIR}/messages/${name})
    file(MAKE_DIRECTORY ${class_folder})
    file(GLOB schemas CONFIGURE_DEPENDS ${schema_folder}/*.proto)
    foreach(schema ${schemas})
        cmake_path(GET schema STEM file)
        list(APPEND sources ${class_folder}/${file}.pb.cc)
        list(APPEND headers ${class_folder}/${file}.pb.h)
    endforeach()
    add_custom_command(VERBATIM OUTPUT ${sources} ${headers} DEPENDS ${schemas}
        COMMAND protobuf::protoc -I ${schema_folder} --cpp_out ${class_folder} ${schemas}
        COMMENT "Generating the message classes of ${name}")
    add_library(${name}_messages STATIC ${sources} ${headers})
    target_compile_options(${name}_messages PRIVATE -w)
    target_include_directories(${name}_messages SYSTEM PUBLIC ${CMAKE_BINARY_DIR}/messages)
    target_link_libraries(${name}_messages PUBLIC protobuf::libprotobuf)
endfunction()

# Makes a program of one folder of src/, which no other target uses.
function(add_program name)
    cmake_parse_arguments(ARG "" "AT" "USES" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${ARG_AT}/*.cpp)
    add_executable(${name} ${sources})
    find_precompiled(headers ${ARG_USES})
    target_link_libraries(${name} PRIVATE common ${ARG_USES})
    target_precompile_headers(${name} REUSE_FROM ${headers})
endfunction()
