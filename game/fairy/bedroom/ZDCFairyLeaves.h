#pragma once
#include "game/fairy/toys/ColorChanger.h"

/// A spray of leaves that takes another colour at a tap, with one of three sounds.
class ZDCFairyLeaves : public ColorChanger {
public:
    Ref<AudioClip> change1, change2, change3;
    int soundIndex = 0;

protected:
    void OnChangeBegins() override;

private:
    static void Describe(TypeBuilder<ZDCFairyLeaves>& type);
    friend TypeAccess;
};
