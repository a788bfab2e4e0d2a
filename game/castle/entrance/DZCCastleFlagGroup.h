#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ZDClickableObject;
class ZDcCastleEntrenceFlag;

/// A tap on any of its flags changes the colour of all.
class DZCCastleFlagGroup : public Component {
public:
    std::vector<Ref<ZDClickableObject>> clickableObjectList;
    std::vector<Ref<ZDcCastleEntrenceFlag>> flagList;

protected:
    void Start() override;

private:
    void Item_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<DZCCastleFlagGroup>& type);
    friend TypeAccess;
};
