#include <algorithm>
#include <map>
#include <stdexcept>
#include <vector>
#include "app/driver/Commands.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Touches.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDClickableObject.h"

using namespace engine;

namespace {
constexpr float PlacesPerMillimetre = 4;

const SceneObject* TappedAt(Vec2 pixel) {
    if (const Graphic* element = Touches::MeantAt(pixel)) return Touches::TappedBy(element);
    Ref<ZDCameraManager> cameras = ZDCameraManager::Instance();
    if (!cameras) return nullptr;
    const Vec2 place = cameras->GameCamera().ScreenToWorld(pixel);
    if (Ref<IInput> hit = ZDCameraManager::GetObjectAtPosition(place, cameras->interactiveLayer))
        return &dynamic_cast<Component&>(*hit).Owner();
    Ref<ZDClickableObject> beside = cameras->GetSwitchBeside(place);
    return beside ? &beside->Owner() : nullptr;
}

/// Neighbouring places of the same object.
struct Row {
    const SceneObject* tapped = nullptr;
    int length = 0;

    int Add(const SceneObject* next) {
        length = next == tapped ? length + 1 : 1;
        tapped = next;
        return length;
    }
};

struct Target {
    int wide = 0, high = 0;
};
}

void Commands::Targets(Words& words, Answer& answer) {
    const Device& device = Device::Current();
    const float millimetre = device.dpi / 25.4f, apart = millimetre / PlacesPerMillimetre;
    if (apart <= 0) throw std::invalid_argument("this device does not know its dots per inch");
    Vec2 low, high = device.screen;
    if (!words.IsEmpty()) {
        const Vec2 place{words.NextNumber("x"), words.NextNumber("y")};
        const Vec2 middle = Camera::Main()->WorldToScreen({place, 0}), reach{10 * millimetre, 10 * millimetre};
        low = middle - reach, high = middle + reach;
    }
    std::map<const SceneObject*, Target> targets;
    std::vector<Row> columns(static_cast<size_t>((high.x - low.x) / apart));
    for (float y = low.y + apart / 2; y < high.y; y += apart) {
        Row row;
        for (size_t i = 0; i < columns.size(); ++i) {
            const SceneObject* tapped = TappedAt({low.x + (static_cast<float>(i) + 0.5f) * apart, y});
            const int wide = row.Add(tapped), tall = columns[i].Add(tapped);
            if (!tapped) continue;
            Target& target = targets[tapped];
            target = {std::max(target.wide, wide), std::max(target.high, tall)};
        }
    }
    answer.BeginList();
    for (const auto& [object, target] : targets) {
        answer.BeginMap();
        answer.Name("path");
        answer.Path(object);
        answer.Name("wide");
        answer.Float(static_cast<float>(target.wide) / PlacesPerMillimetre);
        answer.Name("high");
        answer.Float(static_cast<float>(target.high) / PlacesPerMillimetre);
        answer.EndMap();
    }
    answer.EndList();
}
