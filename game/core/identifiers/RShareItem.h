#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class ZDShareItem;

/// A pointer to an object that can travel between games, bound again after every load.
class RShareItem {
public:
    int32_t ShareItemId = 0;  // the static object id, or the object id when that is 0

    RShareItem();
    RShareItem(const RShareItem& other);
    RShareItem& operator=(const RShareItem& other) = default;
    ~RShareItem();

    Ref<ZDShareItem> Target() const;
    void SetTarget(ZDShareItem* shareItem);
    bool IsAssigned() const;

    static void AssignAll(const std::vector<Ref<ZDShareItem>>& shareItems);

    static void Describe(TypeBuilder<RShareItem>& type);

private:
    Ref<ZDShareItem> _shareItem;
};
