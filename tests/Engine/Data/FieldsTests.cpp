#include "Engine/Base/Colour.h"
#include "Engine/Base/Vector.h"
#include "Engine/Data/Fields.h"
#include <array>
#include <gtest/gtest.h>
#include <map>
#include <set>

namespace
{
enum class Layer { Bottom, Middle, Top };
const NameTable& NamesOf(Layer)
{
    static const NameTable names{"Bottom", "Middle", "Top"};
    return names;
}

enum class Side { None = 0, Left = 1, Up = 2 };
const NameTable& NamesOf(Side)
{
    static const NameTable names = NameTable::Flags({{"None", Side::None}, {"Left", Side::Left}, {"Up", Side::Up}});
    return names;
}

struct Price
{
    std::string Id;
    int Count = 0;
    void Fields(FieldList& f) { f.FIELDS(Id, Count); }
};

struct Shop
{
    std::vector<Price> Prices;
    std::vector<int> Steps{1};
    std::shared_ptr<Price> Best = std::make_shared<Price>();
    std::optional<Vector2> Place;
    std::map<std::string, int64_t> Times;
    std::array<bool, 2> Open{};
    std::set<Layer> Layers;
    Layer Own = Layer::Top;
    Side Sides = Side::None;
    float Size = 0.1f;
    uint64_t Version = 0;
    uint8_t Small = 7;
    Colour Tint;
    Json Any;
    std::map<std::string, Json> Others;

    int Sum() const { return int(Prices.size()); }
    void Fields(FieldList& f)
    {
        f("Prices", Prices)("Steps", Steps, Replace)("Best", Best)("Place", Place)("Times", Times)("Open", Open);
        f("Layers", Layers)("Own", Own)("Sides", Sides)("Size", Size)("Version", Version)("Small", Small)("Tint", Tint);
        f("Any", Any)("Sum", Sum()).Rest(Others);
    }
};
}  // namespace

TEST(Fields, WhatIsWrittenReadsBackEqual)
{
    Shop shop;
    shop.Prices = {{"Coin \"\n\x01 سکه", -5}};
    shop.Place = Vector2{1, 2.5f};
    shop.Times["a"] = INT64_MIN;
    shop.Open = {true, false};
    shop.Layers = {Layer::Middle};
    shop.Sides = Side(3);
    shop.Version = UINT64_MAX;
    shop.Any = Json::Parse(R"({"x":[1,2.0,null,true],"y":"z"})");
    shop.Others["Later"] = "kept";
    std::string text = ToJson(shop);
    EXPECT_EQ(text,
        "{\"Prices\":[{\"Id\":\"Coin \\\"\\n\\u0001 "
        "سکه\",\"Count\":-5}],\"Steps\":[1],\"Best\":{\"Id\":\"\",\"Count\":0},"
        "\"Place\":{\"x\":1.0,\"y\":2.5},\"Times\":{\"a\":-9223372036854775808},\"Open\":[true,false],\"Layers\":[1],"
        "\"Own\":2,\"Sides\":3,\"Size\":0.1,\"Version\":18446744073709551615,\"Small\":7,\"Tint\":\"#ffffff\","
        "\"Any\":{\"x\":[1,2.0,null,true],\"y\":\"z\"},\"Sum\":1,\"Later\":\"kept\"}");
    EXPECT_EQ(ToJson(FromJson<Shop>(text)), text);

    Shop copy;
    CopyFields(copy, shop);
    EXPECT_EQ(ToJson(copy), text);
    EXPECT_NE(copy.Best, shop.Best);
    EXPECT_NE(ToJson(shop, WithNames).find(R"("Own":"Top","Sides":["Left","Up"])"), std::string::npos);
    EXPECT_EQ(ToJson(FromJson<Shop>(ToJson(shop, WithTypes))), text);
    EXPECT_EQ(FromJson<std::string>(ToJson(std::string("سا\xd8"))), "سا\uFFFD");  // cut inside a letter
}

TEST(Fields, ReadingChangesOnlyWhatIsThere)
{
    Shop shop;
    shop.Prices = {{"Coin", 1}};
    shop.Times = {{"a", 1}, {"b", 2}};
    auto best = shop.Best;
    FromJson(shop,
        R"({"Prices":[{"Count":"12"}],"Steps":[2,3],"Best":{"Count":4.0},"Times":{"b":3},"Sides":["Up"],"Own":"Middle","Sum":9,"Small":null,"Place":[3,4]})");
    EXPECT_EQ(shop.Place, (Vector2{3, 4}));
    EXPECT_EQ(shop.Prices.size(), 2u);
    EXPECT_EQ(shop.Prices[1].Count, 12);
    EXPECT_EQ(shop.Steps, (std::vector{2, 3}));
    EXPECT_EQ(best->Count, 4);  // filled in place
    EXPECT_EQ(shop.Times, (std::map<std::string, int64_t>{{"a", 1}, {"b", 3}}));
    EXPECT_EQ(shop.Sides, Side::Up);
    EXPECT_EQ(shop.Own, Layer::Middle);
    EXPECT_EQ(shop.Small, 0);
    FromJson(shop, R"({"Prices":null,"Best":null,"Times":[{"Key":"c","Value":1},{"Key":"c","Value":2}]})");
    EXPECT_TRUE(shop.Prices.empty());
    EXPECT_EQ(shop.Best, nullptr);
    EXPECT_EQ(shop.Times.at("c"), 1);
}

TEST(Fields, WhatCannotBeReadSaysWhereAndChangesNothing)
{
    struct
    {
        std::string Text, Fault;
    } cases[] = {
        {R"({"Small":1,"Prices":[{"Id":"a"},{"Count":"many"}]})", "Prices[1].Count: a number is needed, not this text"},
        {R"({"Small":1,"Prices":5})", "Prices: a list is needed"},
        {R"({"Small":256})", "Small: the number is too large or too small here"},
        {R"({"Small":-1})", "Small: the number is too large or too small here"},
        {R"({"Small":1.5})", "Small: a whole number is needed, without decimals"},
        {R"({"Small":1e300})", "Small: the number is too large or too small here"},
        {R"({"Small":1e999})", "line 1, column 14: a number is too large"},
        {R"({"Size":1e300})", "Size: the number is too large"},
        {R"({"Version":-1})", "Version: the number is too large or too small here"},
        {R"({"Open":[true,true,true]})", "Open: more than 2 items"},
        {R"({"Place":[1]})", "Place: a list of 2 numbers is needed"},
        {R"({"Place":"1, 2"})", "Place: a list of 2 numbers is needed"},
        {R"({"Own":"Above"})", "Own: this name is not known"},
        {R"([])", "an object is needed"},
        {"{\"Small\":1,\n\"Prices\":[{", "line 2, column 12: the text ends too early"},
        {"{\"Small\":1} x", "line 1, column 13: this is no JSON"},
        {"{\"Any\":\"\xff\"}", "line 1, column 9: this is no JSON"},
        {"", "line 1, column 1: the text ends too early"},
        {std::string(1'000'000, '['), "nested deeper than 400"},
        {std::string(100 << 20, ' '), "the text is too long: 104857600 bytes, at most 33554432"},
        {"[" + std::string(10 << 20, '0').replace(1, 1, ","), "line 1, column 5: this is no JSON"},
    };
    for (auto& [text, fault] : cases)
    {
        Shop shop;
        try
        {
            FromJson(shop, text);
            ADD_FAILURE() << text.substr(0, 100);
        }
        catch (const BadData& error)
        {
            std::string what = error.what();
            EXPECT_TRUE(what.ends_with(fault)) << what << "\n" << fault;
            EXPECT_TRUE(what.find("Shop") != what.npos) << what;
        }
        EXPECT_EQ(ToJson(shop), ToJson(Shop())) << text.substr(0, 100);
    }

    Price price;
    Reading asset("shop.json Sale", true);
    try
    {
        FromJson(price, Json::Parse(R"({"Cuont":1})"), asset);
    }
    catch (const BadData& error)
    {
        EXPECT_STREQ(error.what(), "shop.json Sale.Cuont: there is no such field");
    }
}
