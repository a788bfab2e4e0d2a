#include "engine/scene/frame/StartUp.h"
#include <algorithm>
#include "engine/core/Log.h"
#include "engine/scene/frame/StartUpLists.h"

namespace engine {

StartUpList& StartUpList::Before() {
    static auto& list = *new StartUpList;  // static initialisers fill it
    return list;
}
StartUpList& StartUpList::After() {
    static auto& list = *new StartUpList;
    return list;
}

void StartUpList::RunOnce() {
    std::ranges::stable_sort(entries, std::greater(), &Entry::order);
    for (size_t i = 0; i < entries.size(); ++i) Log::Try(entries[i].function);
    entries.clear();
}

bool StartUp::BeforeFirstScene(int order, void (*function)()) {
    StartUpList::Before().entries.push_back({order, function});
    return true;
}
bool StartUp::AfterFirstScene(int order, void (*function)()) {
    StartUpList::After().entries.push_back({order, function});
    return true;
}

}
