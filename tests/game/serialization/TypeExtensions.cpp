#include "game/serialization/field/TypeExtensions.h"
#include <gtest/gtest.h>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Transform.h"
#include "game/characters/CharacterTypes.h"
#include "game/core/objects/IInput.h"
#include "game/core/utilities/StringExtensions.h"
#include "game/core/world/RoomInformations.h"

namespace {
struct OldPan {
    static void Describe(TypeBuilder<OldPan>& type) { type.Name("Tests", "OldPan"); }
};
const TypeExtensions::Obsolete<OldPan> oldPan;
}

TEST(TypeExtensions, NamesOfTypes) {
    struct Case {
        const char *name, *safe, *nice, *withNamespace;
    } cases[] = {
        {"N.Outer+Inner", "N_Outer_Inner", "N.Outer.Inner", "N.N.Outer.Inner"},
        {"Inner", "Inner", "Inner", "Inner"},
        {"N.Box[N.Item]", "Box__N_Item", "N.Box[N.Item]", "N.N.Box[N.Item]"},
        {"N.Pair[N.Box[N.Item],M.Lid]", "Pair__Box__N_Item_M_Lid", "N.Pair[N.Box[N.Item],M.Lid]",
         "N.N.Pair[N.Box[N.Item],M.Lid]"},
    };
    for (const Case& test : cases) {
        engine::Type type;
        type.fullName = test.name;
        EXPECT_EQ(TypeExtensions::FullNameSafeFormat(type), test.safe);
        EXPECT_EQ(TypeExtensions::FullNameNiceFormat(type), test.nice);
        EXPECT_EQ(TypeExtensions::FullNameNiceFormatAndNamespace(type), test.withNamespace);
        EXPECT_FALSE(TypeExtensions::IsObsolete(type));
    }
    EXPECT_TRUE(TypeExtensions::IsObsolete(TypeOf<OldPan>()));
}

TEST(TypeExtensions, FieldsAndRequirementsOfBasesCount) {
    engine::Type base, type;
    base.fields.resize(2);
    type.fields.resize(1);
    type.base = &base;
    EXPECT_EQ(TypeExtensions::GetAllFields(type),
              (std::vector<const FieldInfo*>{&type.fields[0], &base.fields[0], &base.fields[1]}));
    base.required = {&TypeOf<Transform>()};
    EXPECT_FALSE(TypeExtensions::TypeRequiresComponents(type));
    base.required.push_back(&type);
    EXPECT_TRUE(TypeExtensions::TypeRequiresComponents(type));
}

TEST(TypeExtensions, WhatCanHaveASerializer) {
    struct Case {
        const Type& type;
        bool can;
    } cases[] = {
        {TypeOf<Transform>(), true},
        {TypeOf<CharState>(), true},         // an enumeration
        {TypeOf<RoomInformations>(), true},  // a record
        {TypeOf<OldPan>(), false},
        {TypeOf<Collider>(), false},                         // abstract
        {TypeOf<IInput>(), false},                           // an interface
        {TypeOf<LogLine>(), false},                          // not described
        {TypeOf<std::pair<int32_t, std::string>>(), false},  // generic
    };
    for (const Case& test : cases)
        EXPECT_EQ(TypeExtensions::CanGenerateSerializer(test.type), test.can) << test.type.cppName;
}

TEST(TypeExtensions, HashesOfTexts) {
    using namespace StringExtensions;
    EXPECT_EQ(GetInt32Hash(""), 23);
    EXPECT_EQ(GetInt64Hash("a"), 810);
    EXPECT_EQ(GetInt64Hash("\xE2\x82\xAC"), 23 * 31 + 0x20AC) << "a unit of UTF-16, not three bytes";
    EXPECT_EQ(GetInt32Hash("ZDDraggableObject"), static_cast<int32_t>(GetInt64Hash("ZDDraggableObject")));
    EXPECT_GT(GetInt64Hash("ZDDragga"), int64_t{1} << 32);
}
