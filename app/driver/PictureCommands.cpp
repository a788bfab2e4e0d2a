#include <png.h>
#include <cstdlib>
#include <stdexcept>
#include "app/driver/Commands.h"
#include "app/driver/Paths.h"
#include "engine/device/Files.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/FrameLoop.h"

using namespace engine;

namespace {

/// A picture in four bytes a pixel, the highest row first.
struct Picture {
    png_image image{};
    std::vector<png_byte> pixels;

    Picture() {
        image.version = PNG_IMAGE_VERSION;
        image.format = PNG_FORMAT_RGBA;
    }
    ~Picture() { png_image_free(&image); }

    static Picture Shown() {
        Picture picture;
        Texture* shown = Screen::Capture();
        picture.image.width = static_cast<png_uint_32>(shown->Width());
        picture.image.height = static_cast<png_uint_32>(shown->Height());
        size_t row = picture.image.width * 4;
        auto bytes = shown->Bytes();
        for (size_t y = picture.image.height; y-- > 0;)
            for (std::byte value : bytes.subspan(y * row, row)) picture.pixels.push_back(static_cast<png_byte>(value));
        DestroyNow(shown);
        return picture;
    }
    static Picture Read(const std::string& file) {
        Picture picture;
        if (!png_image_begin_read_from_file(&picture.image, file.c_str())) picture.Fail(file);
        picture.image.format = PNG_FORMAT_RGBA;
        picture.pixels.resize(PNG_IMAGE_SIZE(picture.image));
        if (!png_image_finish_read(&picture.image, nullptr, picture.pixels.data(), 0, nullptr)) picture.Fail(file);
        return picture;
    }
    void Write(const std::string& file) {
        if (size_t slash = file.rfind('/'); slash != file.npos) Files::CreateFolder(file.substr(0, slash));
        if (!png_image_write_to_file(&image, file.c_str(), 0, pixels.data(), 0, nullptr)) Fail(file);
    }

private:
    [[noreturn]] void Fail(const std::string& file) const { throw std::runtime_error(file + ": " + image.message); }
};

}

void Commands::Screenshot(Words& words, Answer&) { Picture::Shown().Write(words.Next("a file")); }

void Commands::Compare(Words& words, Answer&) {
    std::string file = words.Next("a file");
    Picture shown = Picture::Shown(), expected = Picture::Read(file);
    if (shown.image.width != expected.image.width || shown.image.height != expected.image.height)
        throw std::runtime_error(file + " has another size");
    int different = 0;
    for (size_t i = 0; i < shown.pixels.size(); i += 4) {
        bool isSame = true;
        for (size_t channel = i; channel < i + 4; ++channel) isSame = isSame && std::abs(shown.pixels[channel] - expected.pixels[channel]) <= 3;
        different += !isSame;
    }
    if (different) throw std::runtime_error(std::to_string(different) + " pixels differ from " + file);
}

void Commands::Stats(Words&, Answer& answer) {
    FrameLoop::Stats frame = FrameLoop::LastStats();
    Screen::Stats picture = Screen::LastStats();
    answer.BeginMap();
    answer.Name("update_ms"), answer.Float(frame.updateMilliseconds);
    answer.Name("draw_ms"), answer.Float(picture.milliseconds);
    answer.Name("draw_calls"), answer.Integer(picture.drawCalls);
    answer.Name("objects"), answer.Integer(static_cast<int64_t>(Paths::All().size()));
    answer.Name("allocations"), answer.Integer(frame.allocations);
    answer.EndMap();
}
