#include "Engine/Data/Assets.h"
#include "Engine/Data/TemporaryFolder.h"
#include "World.h"

namespace
{

struct Count
{
    int N = 0;
    void Fields(FieldList& f) { f("n", N); }
};
struct Hero
{
    std::string Name;
};
struct Unknown
{};
enum class Mood { Calm, Wild };
const NameTable& NamesOf(Mood)
{
    static const NameTable names{"Calm", "Wild"};
    return names;
}

struct Gadget : Component
{
    Ref<Gadget> Other;
    Ref<SceneObject> Place;
    std::vector<Count> Steps;
    std::vector<Ref<Gadget>> Parts;
    std::string Label;
    float Speed = 1;
    Mood Feels = Mood::Calm;
    int Hits = 0;
    void Fields(FieldList& f) override
    {
        f("other", Other)("place", Place)("steps", Steps)("parts", Parts)("label", Label)("speed", Speed)(
            "feels", Feels);
    }
};
struct DialogBase : Component
{
    Service<Hero> Opener;
};
struct PlayDialog : DialogBase
{
    Count Opened = Given();
    OptionalService<Unknown> Missing;
    Service<Trace> Out;
    void Created() override { *Out += std::to_string(Opened.N) + Opener->Name + (Missing ? "! " : "- "); }
};

struct Leaf
{
    Ref<Gadget> Hinge;
    void Fields(FieldList& f) { f("hinge", Hinge); }
};
struct Opener : Component
{
    std::string Fault;
    Ref<Gadget> Missing;
    AssetRef<Template> Looks;
    Leaf Whole;
    std::vector<Leaf> Leaves;
    std::map<std::string, std::vector<Ref<Gadget>>> Locks;
    void Created() override
    {
        if (Fault == "useless") throw Refused("nothing to open");
        if (Fault == "reference") Missing->Hits = 1;
        if (Fault == "asset") Looks->Root();
        if (Fault == "record") Whole.Hinge->Hits = 1;
        if (Fault == "list") Leaves.at(1).Hinge->Hits = 1;
        if (Fault == "map") Locks.at("upper").at(0)->Hits = 1;
    }
    void Fields(FieldList& f) override
    {
        f("fault", Fault)("missing", Missing)("looks", Looks)("whole", Whole)("leaves", Leaves)("locks", Locks);
    }
};

struct Templates : World
{
    Templates()
    {
        Types.Add<Gadget>();
        Types.Add<PlayDialog>();
        Types.Add<Opener>();
    }
};

}  // namespace

TEST_F(Templates, AreCopiedDeeplyWithTheirReferences)
{
    auto from = Write(R"({'name':'G','position':{'x':1},'components':[{'type':'Gadget','other':'Arm','place':'Arm/Hand',
        'steps':[{'n':1},{'n':2}],'parts':['Arm#b','',null],'feels':'Wild'}],'children':[{'name':'Arm','components':[
        {'type':'Gadget#a','other':'','speed':2.5},{'type':'Gadget#b','label':'2','enabled':false}],'children':[{'name':'Hand'}]}]})");
    auto& a = from->Copy(*Project, Root).Get<Gadget>();
    auto& b = from->Copy(*Project, Root).Get<Gadget>();
    EXPECT_EQ(from->Root().Get<Gadget>().Steps.size(), 2u);  // readable without a copy
    from.reset();                                            // copies outlive it
    SceneObject& arm = *a.Owner().Child("Arm");
    EXPECT_EQ(a.Other.Get(), &arm.WithId<Gadget>("a"));
    EXPECT_EQ(a.Other->Other.Get(), &a);
    EXPECT_EQ(a.Place.Get(), arm.Child("Hand"));
    EXPECT_NE(a.Place.Get(), b.Place.Get());
    ASSERT_EQ(a.Parts.size(), 3u);
    EXPECT_TRUE(a.Parts[0]->Label == "2" && !a.Parts[0]->IsActive() && a.Parts[1].Get() == &a && !a.Parts[2]);
    EXPECT_TRUE(a.Steps[1].N == 2 && a.Other->Speed == 2.5f && a.Feels == Mood::Wild);
    EXPECT_EQ(a.Owner().Position(), Vector3(1, 0));
}

TEST_F(Templates, SayWhatIsWrongAndWhere)
{
    const std::pair<const char*, const char*> cases[] = {
        {R"({'name':'G','components':[{'type':'Gadget','labl':'x'}]})",
            "test.json G Gadget.labl: there is no such field"},
        {R"({'name':'G','components':[{'type':'Gadget','other':'Buttons/Play'}]})",
            "test.json G Gadget.other: no object Buttons/Play"},
        {R"({'name':'G','components':[{'type':'Gadget','parts':['','#b']}]})",
            "test.json G Gadget.parts[1]: G has no (anonymous namespace)::Gadget#b"},
        {R"({'name':'G','components':[{'type':'Gadget','speed':'fast'}]})",
            "test.json G Gadget.speed: a number is needed, not this text"},
        {R"({'name':'G','components':[{'type':'Gadget','feels':'Wet'}]})", "test.json G Gadget.feels: there is no Wet"},
        {R"({'name':'G','components':[{'type':'Gadgt'}]})", "test.json G Gadgt: no component Gadgt"},
        {R"({'name':'G','component':[]})", "test.json G.component: there is no such field"},
        {R"({'name':'G','children':{}})", "test.json G: children: a list is needed"},
    };
    for (auto [text, fault] : cases)
    {
        try
        {
            Write(text);
            ADD_FAILURE() << text;
        }
        catch (const std::exception& error)
        {
            EXPECT_STREQ(error.what(), fault);
        }
    }
}

TEST_F(Templates, GetTheirServices)
{
    auto dialog = Write(R"({'name':'D','components':[{'type':'PlayDialog'}]})");
    Project->Add<Hero>(Hero{"Ann"});
    Project->Add<Hero>(Hero{"Bob"});
    SceneObject& copy = dialog->Copy(*Project, Root, Count{4}, Hero{"Cid"});
    EXPECT_EQ(Out.Take(), "4Cid- ");
    dialog->Copy(copy.In(), Root);  // what is copied into its scope sees them too
    EXPECT_EQ(Out.Take(), "4Cid- ");

    Written failing = Write(R"({'name':'F','components':[{'type':'Witness'},{'type':'PlayDialog'}]})");
    size_t before = Root.Children().size();
    try
    {
        failing->Copy(*Project, Root);
        FAIL();
    }
    catch (const std::logic_error& error)
    {
        EXPECT_STREQ(error.what(), "PlayDialog: no (anonymous namespace)::Count in scope");
    }
    EXPECT_EQ(Out.Take(), "");  // Destroyed follows Created only
    EXPECT_EQ(Root.Children().size(), before);
}

TEST_F(Templates, StandWhateverFailsInThemUnlessTheyRefuse)
{
    for (auto [fault, told] : {std::pair("reference", "missing is not set"), {"asset", "looks is not set"},
             {"record", "whole.hinge is not set"}, {"list", "leaves[1].hinge is not set"},
             {"map", "locks.upper[0] is not set"}})
    {
        const size_t before = Heard.Lines.size();
        Copy(("{'name':'Door','components':[{'type':'Opener','leaves':[{},{}],'locks':{'upper':[null]},'fault':'" +
              std::string(fault) + "'}]}")
                 .c_str());
        ASSERT_EQ(Heard.Lines.size(), before + 1);
        EXPECT_EQ(Heard.Lines.back().Text, "test.json Door Opener: Gone: Door Opener." + std::string(told));
    }
    const size_t before = Root.Children().size();
    auto refusing = Write(
        R"({'name':'D','components':[{'type':'Witness'}],'children':[{'components':[{'type':'Opener','fault':'useless'}]}]})");
    EXPECT_THROW(refusing->Copy(*Project, Root), Refused);
    EXPECT_EQ(Out.Take(), "c x ");
    EXPECT_EQ(Root.Children().size(), before);
}

TEST_F(Templates, AreLaidOverTheirBases)
{
    const TemporaryFolder temporary;
    const Path& folder = temporary.Path();
    Files files(folder / "data", folder);
    auto save = [&](const char* name, std::string text) {
        std::replace(text.begin(), text.end(), '\'', '"');
        files.Write(folder / name, text);
    };
    save("frame.json", R"({'name':'Frame','tag':'dialog','children':[{'name':'Star'},{'name':'Close','components':[
        {'type':'Gadget','label':'plain','steps':[{'n':1}]}]},{'name':'Star'}]})");
    save("play.json", R"({'base':'frame','name':'Play','children':[{'name':'New'},{'name':'Close','components':[
        {'type':'Gadget','speed':3,'steps':[]},{'type':'Gadget#b'}]},{'name':'Star','tag':'1'},{'name':'Star','tag':'2'}]})");
    save("circle.json", R"({'base':'circle'})");
    save("typing.json", R"({'base':'frame','children':[{'name':'Close','components':[{'type':'Gadget','sped':3}]}]})");
    save("page.json", R"({'name':'Page','children':[{'name':'Window','base':'typing','children':[{'name':'Star'}]}]})");
    Assets assets(files);
    Template::ReadFrom(assets, Types);

    SceneObject& play = assets.Load<Template>("play")->Copy(*Project, Root);
    std::string children;
    for (SceneObject* child : play.Children()) children += child->Name + child->Tag + " ";
    EXPECT_EQ(play.Name + " " + play.Tag + ": " + children, "Play dialog: Star1 Close Star2 New ");
    auto& close = play.Child("Close")->Get<Gadget>();
    EXPECT_TRUE(close.Label == "plain" && close.Speed == 3 && close.Steps.empty());
    EXPECT_EQ(close.Owner().All<Gadget>().size(), 2u);
    EXPECT_THROW(assets.Load<Template>("circle"), BadData);
    try
    {
        assets.Load<Template>("page");
        FAIL();
    }
    catch (const BadData& error)
    {
        EXPECT_STREQ(error.what(), "typing.json Close Gadget.sped: there is no such field");
    }
    for (auto [name, isRefused] :
        {std::pair("Clsoe", true), {"Clos", true}, {"Closed", true}, {"Close2", false}, {"Door", false}})
    {
        save("slip.json", "{'base':'frame','children':[{'name':'" + std::string(name) + "'}]}");
        assets.Trim();
        if (isRefused) EXPECT_THROW(assets.Load<Template>("slip"), BadData) << name;
        else EXPECT_NO_THROW(assets.Load<Template>("slip")) << name;
    }
}
