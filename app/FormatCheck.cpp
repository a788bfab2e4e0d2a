/*
 * Logs each mistake that `SaveFormat` finds and answers their number, with one line of advice
 * after the mistakes of a kind. `Fields` asks about unsaved fields, `Compare` holds a noted format
 * against the present one and can renew the notes first.
 */
#include "app/FormatCheck.h"
#include "app/Options.h"
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "game/serialization/SaveFormat.h"

static int Report(const std::vector<std::string>& mistakes, const char* advice) {
    for (const std::string& mistake : mistakes) Log::Error(mistake);
    if (!mistakes.empty()) Log::Info(advice);
    return static_cast<int>(mistakes.size());
}

int FormatCheck::Fields() {
    return Report(SaveFormat().UnsavedFields(), "What only lives at run time is not described.");
}

int FormatCheck::Compare(const Options& options) {
    const SaveFormat format;
    std::string noted = Files::ReadText(options.format);
    if (options.notesFormat) {
        using enum SaveFormat::LostWords;
        std::string renewed = format.Note(noted, options.givesUpFormat ? GiveUp : Keep);
        // An unchanged text is not written back.
        if (renewed != noted) Files::Replace(options.format, renewed);
        // From here on the renewed text counts, so the notes are judged as they stand after the
        // update.
        noted = renewed;
    }
    return Report(format.Lost(noted),
                  "Keep the names (a field can be `WasNamed`), or run tools/note-format --give-up.") +
           Report(format.NotNoted(noted), "Run tools/note-format.");
}
