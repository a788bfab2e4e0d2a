#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// The owl's eyes. Its first child is the closed lids, its second the brows, which rise while it is awake.
class ZDCTwinsRoomOwnEye : public ZDBehaviour {
public:
    void OpenEyes();
    void CloseEyes();

protected:
    void Start() override;

private:
    Ref<SceneObject> eye, eyeBrows;

    void MoveBrows(float height);

    static void Describe(TypeBuilder<ZDCTwinsRoomOwnEye>& type);
    friend TypeAccess;
};
