#include "game/saving/slots/local/FamilyNames.h"
#include <algorithm>
#include <locale>
#include <sstream>
#include <vector>
#include "engine/device/Settings.h"
#include "engine/render/text/Paragraph.h"
#include "game/core/Engine.h"

namespace {
constexpr const char* familyNamesKey = "SlotServerUserName";  // a line each, the last one used first

std::vector<std::string> AllFamilyNames() {
    std::vector<std::string> names;
    std::istringstream lines(Settings::GetText(familyNamesKey));
    for (std::string line; std::getline(lines, line);) names.push_back(line);
    return names;
}

std::u32string InSmallLetters(const std::string& name) {
    static const std::locale anyLanguage("C.UTF-8");
    std::u32string letters = Paragraph::Decode(name);
    for (char32_t& letter : letters)
        letter = static_cast<char32_t>(std::tolower(static_cast<wchar_t>(letter), anyLanguage));
    return letters;
}
}

bool FamilyNames::AreSame(const std::string& one, const std::string& other) {
    return InSmallLetters(one) == InSmallLetters(other);
}

std::string FamilyNames::Last() {
    const std::vector<std::string> names = AllFamilyNames();
    return names.empty() ? "" : names.front();
}

std::string FamilyNames::Known(const std::string& name) {
    const std::vector<std::string> names = AllFamilyNames();
    auto known = std::ranges::find_if(names, [&](const std::string& each) { return AreSame(each, name); });
    return known == names.end() ? "" : *known;
}

void FamilyNames::Remember(const std::string& name) {
    if (!Known(name).empty()) return;
    const std::string last = Last();
    Use(name);
    if (!last.empty()) Use(last);
}

void FamilyNames::Use(const std::string& name) {
    std::string lines = name;
    for (const std::string& each : AllFamilyNames())
        if (each != name) lines += "\n" + each;
    Settings::Set(familyNamesKey, lines);
}
