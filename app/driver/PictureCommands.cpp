/*
 * Takes pictures of the screen, compares them, and reports what drawing and memory cost.
 * Screenshot and Compare are a pair: one stores a PNG, the other holds the present screen against
 * such a file. Redraw checks drawing in parts against drawing whole, frame by frame, while Stats
 * and Memory only read counters and write them into the answer as a map.
 */
#include <algorithm>
#include <cstring>
#include <fstream>
#include <memory>
#include <stdexcept>
#include <unistd.h>
#include "app/driver/Commands.h"
#include "app/driver/Paths.h"
#include "engine/device/Files.h"
#include "engine/device/Window.h"
#include "engine/render/ChangedPixels.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/render/files/PictureFile.h"
#include "engine/render/files/Png.h"
#include "engine/render/gl/DrawQueue.h"
#include "engine/render/gl/PixelBoxes.h"
#include "engine/scene/frame/FrameLoop.h"

using namespace engine;

void Commands::WritePicture(const std::string& file, const Texture& picture) {
    // Only a path with a slash has a folder to create; a bare file name goes straight to Replace.
    if (size_t slash = file.rfind('/'); slash != file.npos) Files::CreateFolder(file.substr(0, slash));
    Files::Replace(file, Png::Write(picture));
}

void Commands::Screenshot(Words& words, Answer&) {
    std::string file = words.Next("a file");
    WritePicture(file, *std::unique_ptr<Texture>(Screen::Capture()));
}

void Commands::Compare(Words& words, Answer&) {
    std::string file = words.Next("a file");
    std::unique_ptr<Texture> shown(Screen::Capture());
    Png::Pixels expected = Png::Read(Files::ReadAll(file));
    // The sizes must agree before the loop below, which uses one offset for both byte arrays.
    if (shown->Width() != expected.width || shown->Height() != expected.height)
        throw std::runtime_error(file + " has another size");
    // The bytes become ints before the subtraction, so the difference may be negative. 100 and 103
    // count as near, 100 and 104 do not.
    auto isNear = [](std::byte a, std::byte b) {
        return std::abs(std::to_integer<int>(a) - std::to_integer<int>(b)) <= 3;
    };
    int different = 0;
    // Each step of 4 bytes is one pixel, which counts once however many of its channels are off.
    for (size_t i = 0; i < expected.bytes.size(); i += 4)
        different += !std::equal(&expected.bytes[i], &expected.bytes[i] + 4, &shown->Bytes()[i], isNear);
    if (different) throw std::runtime_error(std::to_string(different) + " pixels differ from " + file);
}

// Exact, unlike Compare: one bit of difference counts. Both pictures must have the same size,
// since the loop is bounded by the first alone.
static int64_t DifferentPixels(const Texture& a, const Texture& b) {
    int64_t different = 0;
    for (size_t i = 0; i < a.Bytes().size(); i += 4) different += std::memcmp(&a.Bytes()[i], &b.Bytes()[i], 4) != 0;
    return different;
}

void Commands::Shape(Words& words, Answer&) {
    if (words.IsEmpty()) return Window::TakeEvents(false);
    // The width is read in a statement of its own, because C++ does not fix the order in which
    // arguments are evaluated and the two numbers could change places.
    const auto width = static_cast<int>(words.NextNumber("a width"));
    Window::Open(width, static_cast<int>(words.NextNumber("a height")), true);
}

/// Like `step`, but draws each picture twice: first in parts, upon the last one, then whole. Both must look the same.
void Commands::Redraw(Words& words, Answer& answer) {
    int64_t drawn = 0, changed = 0, wrong = 0, pictures = 0;
    std::unique_ptr<Texture> last(Screen::Capture());
    for (int left = static_cast<int>(words.NextNumber("the number of frames")); left > 0; --left) {
        // The counter is read before the step, so that the difference afterwards holds the
        // pictures of the step and of the capture.
        const int before = Screen::LastStats().pictures;
        FrameLoop::Step(1);
        std::unique_ptr<Texture> inParts(Screen::Capture());  // draws it, unless somebody watches
        pictures += Screen::LastStats().pictures - before;
        // Has to be read before the second drawing, which would replace it with its own parts.
        drawn += DrawQueue::DrawnParts().Area();
        DrawQueue::Distrust();
        Screen::Draw();
        std::unique_ptr<Texture> whole(Screen::Capture());
        // "wrong" compares two drawings of the same frame and should stay 0; "changed" compares
        // this frame with the one before, to be held against "drawn".
        wrong += DifferentPixels(*inParts, *whole);
        changed += ChangedPixels(*last, *whole);
        last = std::move(whole);
    }
    answer.BeginMap();
    answer.Name("pictures");
    answer.Integer(pictures);
    answer.Name("drawn");
    answer.Integer(drawn);
    answer.Name("changed");
    answer.Integer(changed);
    answer.Name("wrong");
    answer.Integer(wrong);
    answer.EndMap();
}

void Commands::Stats(Words&, Answer& answer) {
    FrameLoop::Stats frame = FrameLoop::LastStats();
    Screen::Stats picture = Screen::LastStats();
    answer.BeginMap();
    answer.Name("update_ms");
    answer.Float(frame.updateMilliseconds);
    answer.Name("draw_ms");
    answer.Float(picture.milliseconds);
    answer.Name("draw_calls");
    answer.Integer(picture.drawCalls);
    answer.Name("drawn_screens");
    answer.Float(picture.screens);
    answer.Name("pictures");
    answer.Integer(picture.pictures);
    answer.Name("objects");
    answer.Integer(static_cast<int64_t>(Paths::All().size()));
    answer.Name("allocations");
    answer.Integer(frame.allocations);
    answer.EndMap();
}

/// `late_pictures` counts the pages that the game had to wait for since its start.
void Commands::Memory(Words&, Answer& answer) {
    constexpr double Megabyte = 1 << 20;
    double pictures = 0, sounds = 0, reservedPages = 0, residentPages = 0;
    // Whatever is reloadable and no texture is counted as sound, so a new kind of asset would land
    // there too.
    for (const Reloadable* asset : Reloadable::All())
        (dynamic_cast<const Texture*>(asset) ? pictures : sounds) += static_cast<double>(asset->BytesHeld());
    // The first field is the whole address space and is read only to get to the second, the
    // resident pages. 51200 pages of 4096 bytes make 200 MB.
    std::ifstream("/proc/self/statm") >> reservedPages >> residentPages;
    answer.BeginMap();
    answer.Name("resident_mb");
    answer.Float(static_cast<float>(residentPages * getpagesize() / Megabyte));
    answer.Name("pictures_mb");
    answer.Float(static_cast<float>(pictures / Megabyte));
    answer.Name("sounds_mb");
    answer.Float(static_cast<float>(sounds / Megabyte));
    answer.Name("late_pictures");
    answer.Integer(PictureFile::TakenLate());
    answer.EndMap();
}
