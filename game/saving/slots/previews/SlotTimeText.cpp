#include "game/saving/slots/previews/SlotTimeText.h"
#include "game/runtime/texts/TranslationManager.h"

std::string SlotTimeText(engine::Date date, std::string pattern) {
    std::string text = date.Text(pattern), word;
    if (TranslationManager::GetDataFromKey("date_separator", word))
        for (size_t at = 0; (at = text.find('/', at)) != text.npos; at += word.size()) text.replace(at, 1, word);
    std::string englishMonth = date.Text("MMMM");
    size_t at = text.find(englishMonth);
    if (at != text.npos && TranslationManager::GetDataFromKey("month_" + date.Text("M"), word))
        text.replace(at, englishMonth.size(), word);
    return text;
}
