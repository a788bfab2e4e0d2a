#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// For a banner that a designer has put on a page: hands it the scene's services when the page is first opened,
/// and lets it show whenever the page does. In a scene without promotion it stays hidden.
class PlacedBanner : public Component {
protected:
    void Wake() override;

private:
    static void Describe(TypeBuilder<PlacedBanner>& type);
    friend TypeAccess;
};
