#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/UIRectangle.h"
#include "game/serialization/graph/ComponentMembers.h"
#include "game/serialization/graph/DeserializationTree.h"

// The numbers are file format.

/// The children of an interface element: their places or, a second time, they themselves.
class ChildrenWriter : public DataSerializer {
public:
    enum class What { Places, Objects };

    ChildrenWriter(const DataTypesDatabase& dataTypes, What what)
        : DataSerializer(dataTypes.TryGet<ArrayDataTypeLogic>()->Value),
          elementType(dataTypes.TryGet<ObjectReferenceTypeLogic>()->Value), what(what) {}

    void Write(const void* owner, SerializerOutput& output, IReferenceWriter* references) const override {
        const auto& children = static_cast<const UIRectangle*>(owner)->Place().Children();
        int64_t size = output.BeginSizeTrack();
        output.WriteByte(elementType);
        output.Write7BitEncodedInt(static_cast<int32_t>(children.size()));
        for (Transform* child : children)
            references->Write(what == What::Places ? static_cast<Object*>(child) : &child->Owner(), output);
        output.WriteSizeTrack(size);
    }

    void Read(void* owner, SerializerInput& input, IReferenceReader* references) const override {
        SerializerInput::Place end;
        if (!input.BeginReadSize(end)) return;
        bool isSame = input.ReadByte() == elementType;
        size_t count = isSame ? input.ReadCount() : 0;
        for (; count > 0; --count) {
            Object* child = references->Read(input);
            if (what == What::Places)
                static_cast<DeserializationTree*>(references)
                    ->AttachTo(static_cast<UIRectangle*>(owner)->Place(), child);
        }
        input.SetPosition(end);
    }

private:
    DataType elementType;
    What what;
};

void ComponentMembers::RectangleMembers(MemberAdder& add) {
    const DataTypesDatabase& dataTypes = add.DataTypes();
    add.Add({1, std::make_shared<ChildrenWriter>(dataTypes, ChildrenWriter::What::Places)});
    add.Add({2, std::make_shared<ChildrenWriter>(dataTypes, ChildrenWriter::What::Objects)});

    using Rectangle = UIRectangle;
    add.AddField<Rectangle, Vec3>(
        3, [](auto& self) { return self.Place().Position(); },
        [](auto& self, auto& value) { self.Place().SetPosition(value); });
    add.AddField<Rectangle, Vec3>(
        4, [](auto& self) { return self.Place().Scale(); },
        [](auto& self, auto& value) { self.Place().SetScale(value); });
    add.AddField<Rectangle, Quaternion>(
        5, [](auto& self) { return self.Place().Rotation(); },
        [](auto& self, auto& value) { self.Place().SetRotation(value); });
    add.AddField<Rectangle, Vec2>(
        6, [](auto& self) { return self.AnchorMax(); }, [](auto& self, auto& value) { self.SetAnchorMax(value); });
    add.AddField<Rectangle, Vec2>(
        7, [](auto& self) { return self.AnchorMin(); }, [](auto& self, auto& value) { self.SetAnchorMin(value); });
    add.AddField<Rectangle, Vec3>(
        8,
        [](auto& self) {
            return Vec3{self.AnchoredPosition(), self.Place().Position().z};
        },
        [](auto& self, auto& value) { self.SetAnchoredPosition(value); });
    add.AddField<Rectangle, Vec2>(
        9, [](auto& self) { return self.AnchoredPosition(); },
        [](auto& self, auto& value) { self.SetAnchoredPosition(value); });
    add.AddField<Rectangle, Vec2>(
        10, [](auto& self) { return self.SizeDelta(); }, [](auto& self, auto& value) { self.SetSizeDelta(value); });
    add.AddField<Rectangle, Vec2>(
        11, [](auto& self) { return self.Pivot(); }, [](auto& self, auto& value) { self.SetPivot(value); });
    add.AddField<Rectangle, Vec2>(
        12, [](auto& self) { return self.OffsetMin(); }, [](auto& self, auto& value) { self.SetOffsetMin(value); });
    add.AddField<Rectangle, Vec2>(
        13, [](auto& self) { return self.OffsetMax(); }, [](auto& self, auto& value) { self.SetOffsetMax(value); });
}
