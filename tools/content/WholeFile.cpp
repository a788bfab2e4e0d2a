/*
 * Reads and writes whole files as raw bytes, throwing when one cannot be opened or written.
 */
#include "tools/content/WholeFile.h"
#include <fstream>
#include <sstream>
#include <stdexcept>

std::string ReadFile(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error(path.string() + " is missing");
    std::stringstream content;
    content << file.rdbuf();
    return content.str();
}

void WriteFile(const std::filesystem::path& path, const std::string& content) {
    std::filesystem::create_directories(path.parent_path());
    // Flushed before the test, since buffered bytes may fail only then.
    if (!(std::ofstream(path, std::ios::binary) << content).flush())
        throw std::runtime_error(path.string() + " cannot be written");
}
