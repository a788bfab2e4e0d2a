#include "game/household/garden/ZDEGrandparentsLeafGroupForLeafSocket.h"
#include "engine/core/TypeBuilder.h"
#include "game/household/garden/ZDCGrandparentsLeavesForLeafblower.h"

void ZDEGrandparentsLeafGroupForLeafSocket::Start() {
    if (Ref<Component> group = leafGroup.GetTarget<Component>())
        leavesBlowing = group->Owner().Get<ZDCGrandparentsLeavesForLeafblower>();
    if (!leavesBlowing) return;
    leavesBlowing->OnRefresh.Add(this, &ZDEGrandparentsLeafGroupForLeafSocket::HandleRefresh);
    HandleRefresh(leavesBlowing);
}

void ZDEGrandparentsLeafGroupForLeafSocket::BlowingLeaf() {
    if (leavesBlowing) canBeBlown = leavesBlowing->BlowingLeaves();
}

void ZDEGrandparentsLeafGroupForLeafSocket::HandleRefresh(Object*) {
    if (leavesBlowing) canBeBlown = leavesBlowing->canBeBlown;
}

void ZDEGrandparentsLeafGroupForLeafSocket::Describe(TypeBuilder<ZDEGrandparentsLeafGroupForLeafSocket>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEGrandparentsLeafGroupForLeafSocket");
    type.Base<ZDBehaviour>();
    type.Field("leafGroup", &ZDEGrandparentsLeafGroupForLeafSocket::leafGroup);
    type.Field("canBeBlown", &ZDEGrandparentsLeafGroupForLeafSocket::canBeBlown);
    type.Method("BlowingLeaf", &ZDEGrandparentsLeafGroupForLeafSocket::BlowingLeaf);
}
template struct Registered<ZDEGrandparentsLeafGroupForLeafSocket>;
