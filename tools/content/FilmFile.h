#pragma once
#include <memory>
#include <string>
#include "tools/content/Image.h"

/// An Ogg Theora film that is being written.
class FilmFile {
public:
    FilmFile(int width, int height, int rate);
    ~FilmFile();
    FilmFile(const FilmFile&) = delete;

    void Add(const Image& picture);  // of a wider one the middle is taken
    /// `sound` is an Ogg Vorbis file, which is taken over as it is; none when empty.
    void Write(const std::string& path, const std::string& sound);

private:
    struct Encoder;
    std::unique_ptr<Encoder> encoder;
};
