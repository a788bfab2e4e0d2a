#pragma once
#include <string>
#include "game/core/objects/ZDBehaviour.h"

/// Shows the translation of a key in a text that stands in the room.
class UserInterfaceTranslatorTextMesh : public ZDBehaviour {
public:
    Ref<TextMesh> text;
    std::string key;

protected:
    void Wake() override;
    void Start() override;

private:
    static void Describe(TypeBuilder<UserInterfaceTranslatorTextMesh>& type);
    friend TypeAccess;
};
