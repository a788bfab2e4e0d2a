#pragma once
#include "game/core/sharing/ZDShareItem.h"
#include "game/saving/travel/ListOfSharedItems.h"

class ShareFolder;

/// Makes up for what spawners have handed out and the child has left in other games, or their pools would be empty for
/// good. The scene was built with everything in its place; before the saved rooms replace that, the things that this
/// game no longer has are copied. A copy is an object of its own: the one that is abroad stays where the child put it.
class StandIns {
public:
    explicit StandIns(ShareFolder& folder);  // before anything is loaded

    void CopyMissing(const SceneObject& builtContent);
    void FillPools();  // once the saved rooms stand

    /// Each load of a store's own game makes new ones, and a child who takes sweets along on every trip would cover the
    /// grass with them. Only a few of a kind go on lying about in one place: those that have lain longest go home.
    static void SendSurplusHome();

private:
    ListOfSharedItems held;  // by this game, at its last save; without what others have saved since
    ZDShareItem::List copies;

    bool IsMissing(const ZDShareItem& item) const;
};
