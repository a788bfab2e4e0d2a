#include "game/castle/entrance/DZCCastleFlagGroup.h"
#include "engine/core/TypeBuilder.h"
#include "game/castle/entrance/ZDcCastleEntrenceFlag.h"
#include "game/core/objects/ZDClickableObject.h"

void DZCCastleFlagGroup::Start() {
    for (const Ref<ZDClickableObject>& item : clickableObjectList)
        if (item) item->OnPointerDown.Add(this, &DZCCastleFlagGroup::Item_OnPointerDown);
}

void DZCCastleFlagGroup::Item_OnPointerDown(Object*, Vec2) {
    for (const Ref<ZDcCastleEntrenceFlag>& flag : flagList)
        if (flag) flag->ChangeCollor();
}

void DZCCastleFlagGroup::Describe(TypeBuilder<DZCCastleFlagGroup>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.DZCCastleFlagGroup");
    type.Base<Component>();
    type.Field("clickableObjectList", &DZCCastleFlagGroup::clickableObjectList);
    type.Field("flagList", &DZCCastleFlagGroup::flagList);
}
template struct Registered<DZCCastleFlagGroup>;
