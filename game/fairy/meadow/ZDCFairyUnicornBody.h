#pragma once
#include <vector>
#include "game/fairy/toys/ColorChanger.h"
#include "game/kit/Voice.h"

/// A unicorn whose body and wing take another colour at each tap, with one of three sounds.
class ZDCFairyUnicornBody : public ColorChanger {
public:
    Ref<SceneObject> unicornWing;
    Ref<AudioClip> change1, change2, change3;
    int soundIndex = 0;  // of the last tap

protected:
    std::vector<Ref<SpriteRenderer>> Painted() const override;
    void OnChangeBegins() override;

private:
    Kit::Voice voices[3];

    static void Describe(TypeBuilder<ZDCFairyUnicornBody>& type);
    friend TypeAccess;
};
