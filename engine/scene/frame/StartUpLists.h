#pragma once
#include <vector>

namespace engine {

/// What `StartUp` was given. Each list is run once, by the first scene.
struct StartUpList {
    struct Entry {
        int order;
        void (*function)();
    };
    std::vector<Entry> entries;

    void RunOnce();

    static StartUpList& Before();
    static StartUpList& After();
};

}
