# Puts NOTICES.md beside the game, with the licence texts of the packages that its tables name.
configure_file(${CMAKE_SOURCE_DIR}/NOTICES.md ${CMAKE_BINARY_DIR}/NOTICES.md COPYONLY)
file(STRINGS ${CMAKE_SOURCE_DIR}/NOTICES.md rows REGEX "^\\|")
string(REGEX MATCHALL "`[a-z0-9.+-]+`" packages "${rows}")
string(REPLACE "`" "" packages "${packages}")

set(texts /usr/share/common-licenses/Apache-2.0)  # the icon set comes without its text
foreach(package ${packages})
    set(copyright /usr/share/doc/${package}/copyright)
    if(NOT EXISTS ${copyright})
        message(WARNING "${copyright} is missing: this build lacks a licence text and must not be handed on")
        continue()
    endif()
    configure_file(${copyright} ${CMAKE_BINARY_DIR}/licences/${package}.txt COPYONLY)
    file(READ ${copyright} notice)
    string(REGEX MATCHALL "/usr/share/common-licenses/[A-Za-z0-9.-]*[A-Za-z0-9]" common "${notice}")
    list(APPEND texts ${common})
endforeach()

# Debian's notices only point to the long texts that many packages share.
list(REMOVE_DUPLICATES texts)
foreach(text ${texts})
    get_filename_component(name ${text} NAME)
    if(EXISTS ${text})
        configure_file(${text} ${CMAKE_BINARY_DIR}/licences/${name}.txt COPYONLY)
    endif()
endforeach()
