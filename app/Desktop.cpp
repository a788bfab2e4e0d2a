/*
 * Maps the desktop's locale to a language name through a table of locale prefixes, and gives the
 * window the game's title and an icon. The two jobs share no state, and each makes do without its
 * source: a missing or unlisted locale reads as English, while a missing game or picture leaves
 * the title or icon as it was.
 */
#include "app/Desktop.h"
#include <cstdlib>
#include <string_view>
#include <utility>
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "engine/device/Window.h"
#include "engine/render/files/Png.h"
#include "game/runtime/device/RuntimeGameInformations.h"

// clang-format off
static constexpr std::pair<std::string_view, const char*> languagesByLocale[] = {
    {"af", "Afrikaans"}, {"ar", "Arabic"}, {"be", "Belarusian"}, {"bg", "Bulgarian"}, {"ca", "Catalan"},
    {"cs", "Czech"}, {"da", "Danish"}, {"de", "German"}, {"el", "Greek"}, {"es", "Spanish"}, {"et", "Estonian"},
    {"eu", "Basque"}, {"fi", "Finnish"}, {"fo", "Faroese"}, {"fr", "French"}, {"he", "Hebrew"}, {"hi", "Hindi"},
    {"hr", "SerboCroatian"}, {"hu", "Hungarian"}, {"id", "Indonesian"}, {"is", "Icelandic"}, {"it", "Italian"},
    {"ja", "Japanese"}, {"ko", "Korean"}, {"lt", "Lithuanian"}, {"lv", "Latvian"}, {"nb", "Norwegian"},
    {"nl", "Dutch"}, {"nn", "Norwegian"}, {"pl", "Polish"}, {"pt", "Portuguese"}, {"ro", "Romanian"},
    {"ru", "Russian"}, {"sk", "Slovak"}, {"sl", "Slovenian"}, {"sr", "SerboCroatian"}, {"sv", "Swedish"},
    {"th", "Thai"}, {"tr", "Turkish"}, {"uk", "Ukrainian"}, {"vi", "Vietnamese"},
    {"zh_HK", "ChineseTraditional"}, {"zh_TW", "ChineseTraditional"}, {"zh", "ChineseSimplified"}};
// clang-format on

/// "de_AT.UTF-8", from the first variable that is set, in the order that other programs ask them.
static std::string_view DesktopLocale() {
    // A variable that is set but empty counts as unset, so the search goes on to the next one.
    for (const char* variable : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* locale = std::getenv(variable); locale && *locale) return locale;
    return "";
}

std::string Desktop::Language() {
    std::string_view locale = DesktopLocale();
    // The first entry that fits wins, so zh_HK and zh_TW have to stay ahead of zh, which would
    // also take `zh_TW.UTF-8`. The character after the prefix must end the code: `fil_PH` starts
    // with fi, but the l that follows rules Finnish out.
    for (auto [start, language] : languagesByLocale)
        if (locale.starts_with(start) &&
            (locale.size() == start.size() || std::string_view("_.:@").find(locale[start.size()]) != locale.npos))
            return language;
    return "English";
}

void Desktop::DressWindow() {
    if (auto game = RuntimeGameInformations::Instance()) Window::SetTitle(game->gameName);
    std::string page = Files::FindContent("pictures/boot.icon.png");  // the folder holds nothing but the icon
    if (page.empty()) return;
    Log::Try([&] {
        Png::Pixels icon = Png::Read(Files::ReadAll(page));
        Window::SetIcon(icon.width, icon.height, icon.bytes);
    });
}
