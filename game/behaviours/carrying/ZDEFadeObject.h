#pragma once
#include <vector>
#include "engine/physics/ColliderLock.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

class ZDSprites;

/// Lets a draggable that lies unused fade after a delay and leave play: from the start, after a press, or in sockets of
/// listed types. Who takes it stops the fade, and the delay begins when it is left alone. A fade that is stopped leaves
/// it whole. One that a save or a deactivation cut off begins again.
class ZDEFadeObject : public ZDInteractive {
public:
    struct mySockets {
        SensitiveType tag;
        float fadeDelayTime = 0, fadeTime = 0;
        bool noFade = false;            // stops a fade and starts none
        bool disableColliders = false;  // while it fades

        static void Describe(TypeBuilder<mySockets>& type);
    };

    Ref<ZDDraggableObject> draggable;  // none: the object's own
    float fadeDelayTime = 2, fadeTime = 2;
    bool fadeOnStart = false;  // and after it has left a socket
    bool fadeOnClick = false;
    bool stopOnClick = false;
    bool disableOnFade = false;  // not simulated while it fades
    std::vector<mySockets> inSocketFade;
    bool hasSocket = false;  // has ever been in a listed socket
    bool isFading = false;   // or waiting to

    void StartFade();
    void StopFade();
    // Negative times: those of the fields.
    Routine Fade(float delay, float duration, bool disableColliders, bool inSocket = false);
    void TotallyFade();
    void Draggable_OnDestroyEvent(Object* sender);

protected:
    void Start() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDSprites> sprites;
    std::vector<ColliderLock> locks;
    bool hasStoppedBody = false, wasCutOff = false;

    bool Bind();
    void BeginAgain();
    bool ObeySocket(const ZDSocket* socket);  // false when its type is not listed

    static void Describe(TypeBuilder<ZDEFadeObject>& type);
    friend TypeAccess;
};
