#include "game/serialization/field/DataSerializer.h"
#include <typeinfo>
#include "engine/core/Log.h"

void DataSerializer::RootInitialize(USerializer& serializer) {
    if (state != State::New) return;
    state = State::Initializing;
    try {
        Initialize(serializer);
    } catch (...) {
        state = State::New;
        throw;
    }
    state = State::Ready;
    if (GetDataType() == 0)
        engine::Log::Error(std::string("Data type is none ") + typeid(*this).name() + ", something went wrong!");
}
