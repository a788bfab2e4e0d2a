#include "game/saving/travel/Travellers.h"
#include "game/characters/ZDECharacterController.h"
#include "game/saving/ZDShareItem.h"

bool Travellers::IsCharacter(const ZDShareItem& item) { return item.Owner().Get<ZDECharacterController>(); }

// Dolls have no clothes and no shelf yet.
bool Travellers::IsLooseClothing(const ZDShareItem&) { return false; }
bool Travellers::IsForcedHidden(const ZDShareItem&) { return false; }
void Travellers::PullAllOutFromMenu() {}
void Travellers::ForgetVisibility() {}
void Travellers::ShelveVisitor(const ZDShareItem&) {}
bool Travellers::ShelveHomecomer(const ZDShareItem&) { return false; }
void Travellers::RemoveFromMenu(const ZDShareItem&) {}
