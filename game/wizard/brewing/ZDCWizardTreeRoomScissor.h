#pragma once
#include <vector>
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"
#include "game/core/identifiers/RSceneObject.h"

class ZDDraggableObject;
class ZDSocket;

/// A bush that is trimmed, look by look, while its scissors are held near it. The last cut uncovers a key,
/// and the bush grows over the next one that comes into its socket.
class ZDCWizardTreeRoomScissor : public Component {
public:
    float distance = 1.5f;  // stored only
    RSceneObject scissor;   // its state machine is sent "G_Event1" as each cut begins
    float duration = 1.5f;  // of one cut
    RSceneObject keySocket;
    Ref<AudioClip> cutBush;
    std::vector<Ref<SceneObject>> bushState;  // from uncut to fully cut
    int currentBushState = 0;

protected:
    void Start() override;

private:
    Ref<ZDDraggableObject> zdScissor;
    RoutineHandle scissorRoutine;

    void FindParts();
    Ref<ZDSocket> KeySocket() const;
    void HandleKeyReturned(Object* sender, ZDDraggableObject* key);
    void HandleScissorsHold(Object* sender, Vec2 position);
    void HandleScissorsUp(Object* sender, Vec2 position);
    void StopCutting();
    bool IsFullyCut() const;
    Routine CutTheBush();

    static void Describe(TypeBuilder<ZDCWizardTreeRoomScissor>& type);
    friend TypeAccess;
};
