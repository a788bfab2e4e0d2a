#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/ZDSocketTag.h"

class ZDClickSpawner;
class ZDDraggableObject;
class ZDEInstantiateParticleSystem;
class ZDSocket;

/// On the socket of an anvil. A hammer that is held over it snaps into place and strikes what lies there into a
/// decoration: a yellow thing into a small one, anything else into a big one. Each blow needs a new grip, and hammers
/// strike one after the other.
class ZDCWizardHammer : public ZDBehaviour {
public:
    bool isIn() const { return bool(blow); }  // a blow is under way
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
    Ref<ZDDraggableObject> hammer;              // strikes now
    Ref<ZDDraggableObject> struck;              // has given its decoration, and is about to go
    std::vector<Ref<ZDDraggableObject>> spent;  // hammers that no finger has let go of since their blow
    RoutineHandle blow;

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
