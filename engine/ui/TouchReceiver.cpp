#include "engine/ui/TouchReceiver.h"
#include "engine/core/TypeBuilder.h"

namespace engine {

void TouchReceiver::Describe(TypeBuilder<TouchReceiver>& type) {
    type.Name("Engine", "TouchReceiver");
    type.Base<Component>();
}

}

template struct Registered<engine::TouchReceiver>;
