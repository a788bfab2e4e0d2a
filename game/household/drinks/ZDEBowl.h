#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "game/household/drinks/ZDELiquidItem.h"
#include "game/household/food/CulteryType.h"

class ZDHovering;
class ZDSocket;

/// A container that also holds loose pieces of food, scattered in an ellipse. Boxes drop them in, spoons take them out.
class ZDEBowl : public ZDELiquidItem {
public:
    static constexpr float Spoonful = 0.05f;  // of the capacity; also a sip

    Ref<ZDSocket> bowlSocket;
    bool showRadius = true;          // for editors
    float xradius = 1, yradius = 1;  // the ellipse, in the space of `spriteContainer`
    float offsetx = 0, offsety = 0;
    int capacity = 35;
    std::vector<CulteryType> canTakeWith;
    std::vector<Ref<SpriteRenderer>> sprites;  // the pieces
    Ref<SceneObject> spriteContainer;
    Ref<AudioClip> spriteContainerSound;  // for those who drop pieces in
    Ref<Material> spriteMaterial;

    int Count() const { return static_cast<int>(sprites.size()); }
    float FoodLevel() const;
    bool CheckType(CulteryType type) const;

    // A full bowl takes no more.
    void AddItem(Sprite* sprite) { AddPiece(sprite); }
    void AddItem(const Material* material);  // its whole texture
    void AddItemAndMat(Sprite* sprite);
    /// Takes that share of the capacity in pieces, and as much liquid. The piece it answers lives until the frame ends.
    Ref<SpriteRenderer> GetItem(float fraction);
    void RemoveAll();
    void RemoveRandom() { TakePiece(); }

    void Drink() override;
    bool Pour(float speed) override;
    bool Fill(float speed, Color incoming) override { return controller && FillUpToOne(speed, incoming); }
    using ZDELiquidItem::Fill;

protected:
    void Wake() override;
    void Start() override;
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override;
    void HandleDestroy(Object* sender) override;

private:
    Ref<SpriteRenderer> AddPiece(Sprite* sprite);
    Ref<SpriteRenderer> TakePiece();
    void AfterLoad();

    static void Describe(TypeBuilder<ZDEBowl>& type);
    friend TypeAccess;
};
