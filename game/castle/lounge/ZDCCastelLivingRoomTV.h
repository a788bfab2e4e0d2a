#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"

namespace Castle {

/// A television that shows its next programme at each tap. With only one it goes dark.
class ZDCCastelLivingRoomTV : public Component, public IFixture {
public:
    std::vector<Ref<SceneObject>> tvShows;  // the first is shown at the start
    Ref<AudioClip> musicClip;
    int indexTVShows = 0;

    int KeptState() const override { return indexTVShows; }
    void TakeUpState(int state) override { ShowProgramme(state); }

protected:
    void Start() override;

private:
    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);
    void ShowProgramme(int number);

    static void Describe(TypeBuilder<ZDCCastelLivingRoomTV>& type);
    friend TypeAccess;
};

}
