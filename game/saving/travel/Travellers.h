#pragma once
#include "game/core/Engine.h"

class ZDShareItem;

/// What saving asks of the dolls and their shelf. A character is whatever has a character controller; with the
/// controller switched off it travels all the same, but is no doll.
namespace Travellers {

bool IsCharacter(const ZDShareItem& item);
bool IsLooseClothing(const ZDShareItem& item);  // clothes or shoes that no character wears or holds
bool IsForcedHidden(const ZDShareItem& character);

void PullAllOutFromMenu();  // back into their rooms, whose files hold them
void ForgetVisibility();    // each doll works out anew whether it is on screen

void ShelveVisitor(const ZDShareItem& character);
bool ShelveHomecomer(const ZDShareItem& item);  // false: it is no doll
void RemoveFromMenu(const ZDShareItem& character);

}
