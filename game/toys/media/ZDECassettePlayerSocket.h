#pragma once
#include <vector>
#include "game/core/identifiers/RComponent.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDEGrandparentsCassettePlayerSprites;

/// Stands beside the socket of a tape player. A listed tape starts the speaker, any other is thrown out again.
class ZDECassettePlayerSocket : public ZDBehaviour {
public:
    RComponent cassettePlayerSprites;
    std::vector<RSceneObject> cassette;

    Ref<ZDEGrandparentsCassettePlayerSprites> Look();
    bool CanBeAccepted(ZDDraggableObject* draggable) const;
    void HandleReceived(Object* sender, ZDDraggableObject* draggable);
    void HandleRemoved(Object* sender, ZDDraggableObject* draggable);

protected:
    void Start() override;

private:
    Ref<ZDSocket> sock;
    Ref<ZDEGrandparentsCassettePlayerSprites> cassPlayerSprites;

    static void Describe(TypeBuilder<ZDECassettePlayerSocket>& type);
    friend TypeAccess;
};
