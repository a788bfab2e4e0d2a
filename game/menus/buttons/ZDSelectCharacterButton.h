#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"
#include "game/characters/CharacterTypes.h"
#include "game/core/Engine.h"

struct RoomInformations;

/// Opens the shelf on one group of dolls, and closes it again. It is there only if the scene knows such a doll.
class ZDSelectCharacterButton : public Component, public IPointerClick {
public:
    CharacterBodyType characterType{};
    CharacterGender characterGender{};

    bool Exists() const;
    void PointerClick(const PointerEvent& event) override;

protected:
    void Wake() override;

private:
    void RoomChanged(RoomInformations* room);

    static void Describe(TypeBuilder<ZDSelectCharacterButton>& type);
    friend TypeAccess;
};
