#pragma once
#include <functional>
#include <list>
#include <vector>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

/// Tells which of a row of buttons was tapped, which a button's own event does not.
class NumberKeys {
public:
    void Listen(const std::vector<Ref<Button>>& buttons, const std::function<void(int index)>& onTap);

private:
    struct Key : Tracked {
        std::function<void()> report;
        void Tap() { report(); }
    };
    std::list<Key> keys;
};
