#include "game/saving/slots/previews/SlotTimeText.h"
#include "game/runtime/texts/TranslationManager.h"

std::string SlotTimeText(engine::Date date, std::string pattern) {
    std::string word;
    if (TranslationManager::GetDataFromKey(pattern, word)) pattern = word;
    std::string text = date.Text(pattern), englishMonth = date.Text("MMMM");
    size_t at = text.find(englishMonth);
    if (at != text.npos && TranslationManager::GetDataFromKey("month_" + date.Text("M"), word))
        text.replace(at, englishMonth.size(), word);
    return text;
}
