#include <cstdio>
#include <cstring>
#include <exception>
#include <filesystem>
#include "tools/content/AssetList.h"
#include "tools/content/Films.h"
#include "tools/content/Packs.h"
#include "tools/content/Pages.h"
#include "tools/content/Sounds.h"
#include "tools/content/WholeFile.h"

/// content_builder pictures FOLDER ICONSET OUT
/// content_builder pack FOLDER ICONSET OUT
/// content_builder sounds FOLDER OUT
/// content_builder videos FOLDER PICTURES ICONSET SOUNDS OUT
/// content_builder assets CONTENT BUILT      once the others are done
int main(int count, char** arguments) try {
    std::vector<std::string> mistakes;
    if (count == 5 && !std::strcmp(arguments[1], "pictures")) {
        Pictures pictures(arguments[2], arguments[3], mistakes);
        if (mistakes.empty()) WritePages(pictures, arguments[4]);
    } else if (count == 5 && !std::strcmp(arguments[1], "pack")) {
        Pictures pictures(arguments[2], arguments[3], mistakes);
        if (mistakes.empty()) WritePack(pictures, arguments[2], arguments[4]);
    } else if (count == 4 && !std::strcmp(arguments[1], "sounds")) {
        std::filesystem::create_directories(arguments[3]);
        MakeSounds(arguments[2], arguments[3], mistakes);
    } else if (count == 7 && !std::strcmp(arguments[1], "videos")) {
        std::filesystem::create_directories(arguments[6]);
        MakeFilms({arguments[2], arguments[3], arguments[4], arguments[5], arguments[6]}, mistakes);
        if (mistakes.empty()) WriteFile(std::string(arguments[6]) + "/made", "");
    } else if (count == 4 && !std::strcmp(arguments[1], "assets")) {
        ListAssets(arguments[2], arguments[3], mistakes);
    } else {
        mistakes.push_back("usage: content_builder pictures or pack FOLDER ICONSET OUT, sounds FOLDER OUT, videos "
                           "FOLDER PICTURES ICONSET SOUNDS OUT, or assets CONTENT BUILT");
    }
    for (const std::string& mistake : mistakes) std::fprintf(stderr, "%s\n", mistake.c_str());
    return mistakes.empty() ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "content: %s\n", error.what());
    return 1;
}
