#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ScriptableHandle;
class ZDClickableObject;

/// Lets the three parts of a location's title appear one after the other, then the play button, and only then whatever
/// might be tapped in its place.
class RoomMainMenu : public ZDBehaviour {
public:
    std::vector<Ref<Animator>> titleAnimations;  // each with a state "play"
    Ref<ZDClickableObject> btnPlay;
    std::vector<Ref<ScriptableHandle>> afterPlay;  // counters that keep other things away; held until then
    std::vector<Ref<SceneObject>> shownAfterPlay;  // of this room, such as the way to another game

protected:
    void Start() override;

private:
    Routine YShowTitle();

    static void Describe(TypeBuilder<RoomMainMenu>& type);
    friend TypeAccess;
};
