#include "game/household/garden/ZDCGrandparentsLeavesForLeafblower.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

bool ZDCGrandparentsLeavesForLeafblower::BlowingLeaves() {
    if (!canBeBlown) return false;
    if (index < Kit::Count(states) - 1) {
        ++index;
    } else {
        canBeBlown = false;
        CallLater(&ZDCGrandparentsLeavesForLeafblower::Refresh, refreshTiming);
    }
    ShowLeaves();
    return canBeBlown;
}

void ZDCGrandparentsLeavesForLeafblower::Refresh() {
    index = 0;
    canBeBlown = true;
    ShowLeaves();
    OnRefresh.Raise(this);
}

void ZDCGrandparentsLeavesForLeafblower::ShowLeaves() {
    Ref<SpriteRenderer> leaves = Owner().Below<SpriteRenderer>();
    Kit::FlipBook(leaves, states).Show(index);
    Kit::Enable(leaves, canBeBlown);
}

void ZDCGrandparentsLeavesForLeafblower::Describe(TypeBuilder<ZDCGrandparentsLeavesForLeafblower>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCGrandparentsLeavesForLeafblower");
    type.Base<ZDBehaviour>();
    type.Field("states", &ZDCGrandparentsLeavesForLeafblower::states);
    type.Field("refreshTiming", &ZDCGrandparentsLeavesForLeafblower::refreshTiming);
    type.Field("canBeBlown", &ZDCGrandparentsLeavesForLeafblower::canBeBlown);
    type.Event("OnRefresh", &ZDCGrandparentsLeavesForLeafblower::OnRefresh);
    type.Method("BlowingLeaves", &ZDCGrandparentsLeavesForLeafblower::BlowingLeaves);
    type.Method("Refresh", &ZDCGrandparentsLeavesForLeafblower::Refresh);
}
template struct Registered<ZDCGrandparentsLeavesForLeafblower>;
