#include "game/promotion/gates/NumberKeys.h"
#include "engine/ui/Button.h"

void NumberKeys::Listen(const std::vector<Ref<Button>>& buttons, const std::function<void(int)>& onTap) {
    for (int index = 0; index < std::ssize(buttons); ++index) {
        Key& key = keys.emplace_back();
        key.report = std::bind_front(onTap, index);
        buttons[index]->OnClick.Add(&key, &Key::Tap);
    }
}
