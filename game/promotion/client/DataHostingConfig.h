#pragma once
#include <string>
#include <vector>
#include "game/core/Engine.h"

/// The index of a content server: every file that it has, with its version.
struct DataHostingConfig {
    struct FileInfo {
        std::string Key;
        std::string Hash;  // any text that changes with the file

        static void Describe(TypeBuilder<FileInfo>& type);
    };

    std::string BaseUrl;  // without a closing "/"; empty: the files lie beside the index
    std::vector<FileInfo> FileInfos;

    static void Describe(TypeBuilder<DataHostingConfig>& type);
};
