#pragma once
#include "game/serialization/field/ClassDataSerializer.h"
#include "game/serialization/field/MemberAdder.h"

/// A record whose values are listed by hand, under numbers instead of names.
template <class T> class CustomClassSerializer : public ClassDataSerializer {
public:
    using List = void (*)(MemberAdder& add);

    CustomClassSerializer(DataType dataType, List list)
        : ClassDataSerializer(engine::TypeOf<T>(), dataType), list(list) {}

    bool IsListedByHand() const override { return true; }

protected:
    FieldsSerializer MakeFields(USerializer& serializer) override {
        MemberAdder adder(engine::TypeOf<T>(), serializer);
        list(adder);
        return adder.Finish();
    }

private:
    List list;
};
