# Targets that are made from folders, so that adding a file touches no list.

# folder_target(NAME KIND FOLDER [PACKAGES pkg-config names...] [LINKS targets...])
function(folder_target name kind folder)
  cmake_parse_arguments(arg "" "" "PACKAGES;LINKS" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  add_library(${name} ${kind} ${sources})
  target_include_directories(${name} PUBLIC ${PROJECT_SOURCE_DIR})
  if(arg_PACKAGES)
    pkg_check_modules(${name}_packages REQUIRED IMPORTED_TARGET ${arg_PACKAGES})
    target_link_libraries(${name} PUBLIC PkgConfig::${name}_packages)
  endif()
  target_link_libraries(${name} PUBLIC ${arg_LINKS})
endfunction()

# One test program a layer. ctest splits it into shards that run side by side. Texts are those of an American at any machine.
function(folder_tests folder)
  cmake_parse_arguments(arg "" "" "LINKS" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  string(REGEX REPLACE "^Tests/" "" name ${folder})
  string(REPLACE "/" "" name ${name})
  set(name ${name}Tests)
  add_executable(${name} ${sources})
  target_include_directories(${name} PRIVATE ${PROJECT_SOURCE_DIR})
  target_link_libraries(${name} PRIVATE ${arg_LINKS} GTest::gmock GTest::gtest_main)
  target_compile_options(${name} PRIVATE $<$<CONFIG:Release>:-O0>)  # they are compiled more often than run
  set(shards 4)
  foreach(shard RANGE 1 ${shards})
    math(EXPR index "${shard} - 1")
    add_test(NAME ${name}.${shard} COMMAND ${name} --gtest_brief=1 WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
    set_tests_properties(${name}.${shard} PROPERTIES
      ENVIRONMENT "GTEST_TOTAL_SHARDS=${shards};GTEST_SHARD_INDEX=${index};SDL_VIDEODRIVER=dummy;SDL_AUDIODRIVER=dummy;LC_ALL=en_US.UTF-8;TZ=UTC;LSAN_OPTIONS=suppressions=${PROJECT_SOURCE_DIR}/cmake/leaks.txt:print_suppressions=0"
      TIMEOUT 900)  # for machines that have much else to do
  endforeach()
endfunction()

# Each file in the folder is a program of its own that prints figures.
function(folder_benchmarks folder)
  file(GLOB sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  foreach(source ${sources})
    get_filename_component(name ${source} NAME_WE)
    add_executable(${name} ${source})
    target_link_libraries(${name} PRIVATE App StandInBackend benchmark::benchmark)
  endforeach()
endfunction()

# Programs/NAME.cpp becomes build/NAME, with what lies in Programs/NAME/ if there is such a folder. Nothing in them is
# needed by others.
function(folder_programs folder)
  cmake_parse_arguments(arg "" "" "LINKS" ${ARGN})
  file(GLOB sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  foreach(source ${sources})
    get_filename_component(name ${source} NAME_WE)
    file(GLOB_RECURSE parts CONFIGURE_DEPENDS ${folder}/${name}/*.cpp)
    add_executable(${name} ${source} ${parts})
    target_link_libraries(${name} PRIVATE ${arg_LINKS})
  endforeach()
endfunction()
