#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"
#include "game/core/world/RoomInformations.h"

class ZDClickableObject;
class ZDEObjectAnimation;
class ZDRoomNavigator;

/// A mirror that shows another room, and has an arrow that leads there. A tap swirls the next room into it.
class ZDCWizardSecretMirror : public Component, public IFixture {
public:
    struct RoomWithPicture {
        Ref<Sprite> roomPicture;
        RoomInformations goToRoom;

        static void Describe(TypeBuilder<RoomWithPicture>& type);
    };

    std::vector<RoomWithPicture> roomPictures;
    Ref<ZDRoomNavigator> goToButton;
    int currentLevel = 0;
    Ref<ZDEObjectAnimation> objectAnimation;  // the swirl; it must play in a circle, so that each run goes forward
    Ref<SpriteRenderer> mirrorSprite;
    Ref<ZDClickableObject> mirrorClickable;

    void ChangeImage();  // in the middle of a change it brings the picture back

    int KeptState() const override;
    void TakeUpState(int state) override { ShowRoom(state); }

protected:
    void Start() override;

private:
    bool isLeaving = false;  // the next room is on its way into it

    void HandlePointerDown(Object* sender, Vec2 position);
    void HandleSwirlEnded(Object* sender);
    void ShowRoom(int number);
    Routine FadeIn();
    Routine FadeOut();
    Routine FadeTo(Color end);

    static void Describe(TypeBuilder<ZDCWizardSecretMirror>& type);
    friend TypeAccess;
};
