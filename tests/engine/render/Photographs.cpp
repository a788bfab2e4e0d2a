#include "engine/render/TrailRenderer.h"
#include "engine/render/order/DrawList.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class Photographs : public Stage {
protected:
    static constexpr Color Red{1, 0, 0}, Green{0, 1, 0}, Nothing{0, 0, 0, 0};
    Ref<RenderTarget> film = RenderTarget::Create(10, 10);

    ~Photographs() override { DestroyNow(film); }
    Color At(int x, int y) { return std::unique_ptr<Texture>(film->Read())->PixelAt(x, y); }
};

TEST_F(Photographs, CameraDrawsOneTreeAsIfShifted) {
    SpriteRenderer& doll = Put(Red, {40, 0, 0});
    Put(Green, {3, 0, 0}, {2, 2}, &doll.Owner());
    Put({0, 0, 1}, {40, 0, -1}, {20, 20});
    camera.SetTarget(film);
    camera.background = Nothing;
    camera.RenderOnly(doll.Owner(), {-40, 0, 0});
    ExpectNear(At(5, 5), Red);
    ExpectNear(At(8, 5), Green);
    ExpectNear(At(0, 0), Nothing);
}

TEST_F(Photographs, ListKeepsItsOrderAndShowsLaterLooks) {
    SpriteRenderer &front = Put(Red, {0, 0, -1}), &back = Put(Red, {1, 0, 0}), &hidden = Put(Red, {-4, -4, 0}),
                   &doomed = Put(Red, {4, 4, 0});
    hidden.SetEnabled(false);
    DrawList list;
    list.target = film, list.place = {0, 0, -5}, list.halfHeight = 5;
    for (SpriteRenderer* each : {&front, &back, &hidden, &doomed}) list.Add(*each);
    back.color = {0, 0, 0, 1};
    hidden.SetEnabled(true);
    DestroyNow(&doomed.Owner());
    list.Execute();
    ExpectNear(At(4, 5), Red);
    ExpectNear(At(5, 5), {0, 0, 0, 1});
    ExpectNear(At(1, 1), Nothing);
    ExpectNear(At(9, 9), Nothing);
}

TEST_F(Photographs, TrailShowsRecentPlacesOnly) {
    auto& trail = SceneObject::Create("Comet").Add<TrailRenderer>();
    trail.startColor = Red, trail.seconds = 0.1f;
    for (float x = -8; x <= 8; ++x) {
        trail.Place().SetPosition({x, 0, 0});
        Phases::Draw(false);
    }
    ExpectNear(See({5, 0}), Red);
    ExpectNear(See({0, 0}), {0, 0, 0, 1});
}

}
