# What the installed program knows of itself, and `cpack`, which makes a Debian package of it.

set(RUZIDIZO_UPDATE_REPOSITORY "" CACHE STRING "Where newer versions are published, as owner/name")
set(RUZIDIZO_UPDATE_FEED_URL "" CACHE STRING "The address that tells the latest version, in place of a repository")
set(RUZIDIZO_UPDATE_PUBLIC_KEY "" CACHE STRING "The Ed25519 key by which newer versions are signed, in Base64")

execute_process(COMMAND dpkg --print-architecture OUTPUT_VARIABLE architecture OUTPUT_STRIP_TRAILING_WHITESPACE)
set(RUZIDIZO_UPDATE_ASSET_NAME_SUFFIX "_${architecture}.deb" CACHE STRING "The end of the package's file name")

set(info_file ${CMAKE_SOURCE_DIR}/Resources/Info.json)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${info_file})
file(READ ${info_file} info)
string(JSON version GET "${info}" CFBundleShortVersionString)
foreach(setting Repository:REPOSITORY FeedURL:FEED_URL PublicKey:PUBLIC_KEY AssetNameSuffix:ASSET_NAME_SUFFIX)
    string(REPLACE ":" ";" setting ${setting})
    list(GET setting 0 key)
    list(GET setting 1 variable)
    string(JSON info SET "${info}" RuzidizoUpdate${key} "\"${RUZIDIZO_UPDATE_${variable}}\"")
endforeach()
file(WRITE ${CMAKE_BINARY_DIR}/Info.json "${info}\n")
install(FILES ${CMAKE_BINARY_DIR}/Info.json DESTINATION ${CMAKE_INSTALL_DATADIR}/ruzidizo)

# The packages that are needed to run it; CPack finds those of the libraries.
file(READ ${CMAKE_SOURCE_DIR}/packages.txt packages)
string(REGEX MATCH "\\[run\\]\n([^#[]*)" packages "${packages}")
string(STRIP "${CMAKE_MATCH_1}" packages)
string(REGEX REPLACE "\n+" ", " packages "${packages}")

set(CPACK_GENERATOR DEB)
set(CPACK_PACKAGE_NAME ruzidizo)
set(CPACK_PACKAGE_VERSION ${version})
set(CPACK_PACKAGE_CONTACT "The makers of Ruzidizo")
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "Takes, annotates and keeps pictures of the screen")
set(CPACK_PACKAGING_INSTALL_PREFIX /usr)
set(CPACK_STRIP_FILES ON)
set(CPACK_DEBIAN_FILE_NAME "ruzidizo_${version}${RUZIDIZO_UPDATE_ASSET_NAME_SUFFIX}")
set(CPACK_DEBIAN_PACKAGE_SECTION graphics)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
set(CPACK_DEBIAN_PACKAGE_DEPENDS "${packages}")
set(CPACK_DEBIAN_PACKAGE_RECOMMENDS pkexec) # for updates
include(CPack)
