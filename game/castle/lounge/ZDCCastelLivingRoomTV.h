#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

namespace Castle {

/// A television that shows its next programme at each tap. With only one it goes dark.
class ZDCCastelLivingRoomTV : public Component {
public:
    std::vector<Ref<SceneObject>> tvShows;  // the first is shown at the start
    Ref<AudioClip> musicClip;
    int indexTVShows = 0;

protected:
    void Start() override;

private:
    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCCastelLivingRoomTV>& type);
    friend TypeAccess;
};

}
