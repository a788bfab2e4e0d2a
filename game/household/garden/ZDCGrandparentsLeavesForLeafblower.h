#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

/// Scattered leaves that thin out picture by picture, vanish, and come back after a while.
class ZDCGrandparentsLeavesForLeafblower : public ZDBehaviour {
public:
    Delegate OnRefresh;
    std::vector<Ref<Sprite>> states;  // all leaves first
    float refreshTiming = 0;
    bool canBeBlown = true;

    bool BlowingLeaves();  // one step; answers whether leaves are left
    void Refresh();

protected:
    void Start() override { Refresh(); }  // a save holds neither the step nor the wait

private:
    int index = 0;

    void ShowLeaves();

    static void Describe(TypeBuilder<ZDCGrandparentsLeavesForLeafblower>& type);
    friend TypeAccess;
};
