#include "game/serialization/field/DataSerializer.h"
#include <typeinfo>
#include "game/serialization/field/USerializer.h"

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
        serializer.Logger->Error(std::string("Data type is none ") + typeid(*this).name() + ", something went wrong!");
}
