#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

/// Switches off those of the common buttons that have no use in a small scene.
class ZDCSpecialRoomHideExtraButtons : public ZDBehaviour {
public:
    std::vector<Ref<SceneObject>> _extraButtons;

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<ZDCSpecialRoomHideExtraButtons>& type);
    friend TypeAccess;
};
