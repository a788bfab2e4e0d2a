#pragma once
#include "engine/core/math/Color.h"
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/ZDSocketTag.h"

class ZDClickSpawner;
class ZDDraggableObject;
class ZDEInstantiateParticleSystem;
class ZDSocket;

/// On the socket of an anvil. A hammer that is held over it snaps into place and strikes what lies there into a
/// decoration: a yellow thing into a small one, anything else into a big one. Each blow needs a new grip.
class ZDCWizardHammer : public ZDBehaviour {
public:
    bool isIn = false;  // a blow has begun, and the hammer has not left since
    Color yellowColor;
    Ref<AudioClip> doneSound, hitSound;
    Ref<Transform> hammerPlace;
    ZDSocketTag socketTagName;
    RComponent draggable;  // stored only: any hammer strikes
    Ref<ZDClickSpawner> smallDecorSpawner, bigDecorSpawner;
    Ref<ZDEInstantiateParticleSystem> smallDecorParticle, bigDecorParticle, hammerParticle;

protected:
    void Wake() override;

private:
    Ref<ZDSocket> socket;
    Ref<ZDDraggableObject> hammer;  // the last one that came over the anvil
    Ref<ZDDraggableObject> struck;  // has given its decoration, and is about to go
    bool isSwinging = false, isSpent = false;

    void ToolEnters(Object* sender, ZDDraggableObject* tool, Vec2 position);
    void SocketHold(Object* sender, ZDSocket* over);
    void SocketExit(Object* sender, ZDSocket* left);
    void PointerUp(Object* sender, Vec2 position);
    Routine Animate();
    void Strike();
    void RemoveStruck();
    void AbortBlow();

    static void Describe(TypeBuilder<ZDCWizardHammer>& type);
    friend TypeAccess;
};
