#include "engine/core/Log.h"
#include <atomic>
#include <cstdio>
#include <cstring>
#include <thread>
#include "engine/core/Letters.h"
#include "engine/core/LogOutput.h"
#include "engine/scene/tasks/MainThread.h"

namespace engine {

Event<const LogLine&> Log::OnLine;

namespace {
const std::thread::id mainThread = std::this_thread::get_id();
bool isRaising = false;
std::atomic<bool> printsInformation = true;

void Print(const LogLine& line) {
    static constexpr const char* levels[] = {"", "warning: ", "error: ", "exception: "};
    const char* file = std::strrchr(line.place.file_name(), '/');
    file = file ? file + 1 : line.place.file_name();
    const char* gap = line.context.empty() ? "" : ", ";
    std::fprintf(stderr, "%s%s (%s%s%s:%u)\n", levels[static_cast<int>(line.level)], line.text.c_str(),
                 line.context.c_str(), gap, file, static_cast<unsigned>(line.place.line()));
}

void Raise(const LogLine& line) {
    if (isRaising) return;  // a listener that logs would never come to an end
    isRaising = true;
    try {
        Log::OnLine.SafeInvoke(line);
    } catch (...) {
        std::fprintf(stderr, "exception: %s (a listener of the log)\n", TextOf(std::current_exception()).c_str());
    }
    isRaising = false;
}

/// Some lines quote a file or a server's answer. One that would fill the log keeps its beginning and its end.
void Shorten(std::string& text) {
    constexpr size_t Longest = 8000;
    if (text.size() <= Longest) return;
    size_t end = text.size() - Longest / 4;
    while (end < text.size() && Letters::IsWithinLetter(text[end])) ++end;
    text = std::string(Letters::First(text, Longest / 4)) + " [...] " + text.substr(end);
}

void Write(LogLine::Level level, std::string text, const Object* context, Log::Place place) {
    Shorten(text);
    LogLine line{level, std::move(text), context ? context->Path() : "", place};
    if (level != LogLine::Level::Info || printsInformation) Print(line);
    if (std::this_thread::get_id() == mainThread) Raise(line);
    else MainThread::Post([line] { Raise(line); });
}
}

void Log::PrintOnlyMistakes() { printsInformation = false; }

void Log::Info(std::string text, const Object* context, Place place) {
    Write(LogLine::Level::Info, std::move(text), context, place);
}
void Log::Warning(std::string text, const Object* context, Place place) {
    Write(LogLine::Level::Warning, std::move(text), context, place);
}
void Log::Error(std::string text, const Object* context, Place place) {
    Write(LogLine::Level::Error, std::move(text), context, place);
}
void Log::Exception(std::string text, const Object* context, Place place) {
    Write(LogLine::Level::Exception, std::move(text), context, place);
}

void Log::Exception(std::exception_ptr error, const Object* context, Place place) {
    try {
        std::rethrow_exception(error);
    } catch (const Errors& several) {
        for (const std::exception_ptr& one : several.all) Exception(one, context, place);
    } catch (...) {
        Exception(TextOf(error), context, place);
    }
}

}
