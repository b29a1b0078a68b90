#include "Gameplay/Pieces/PieceSheet.h"
#include "Board/Pieces/BoardAssets.h"
#include "Engine/Base/ParseNumber.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Pieces/CustomPieceFactory.h"
#include "Gameplay/Pieces/Health/PieceHealth.h"
#include "Gameplay/Pieces/ItemsCollection.h"
#include "Gameplay/Pieces/Pieces.h"
#include <cmath>
#include <sstream>

namespace
{
struct Wanted
{
    Core::PieceId Id;
    std::optional<int> Health = {};
    std::optional<PieceAnimation> Motion = {};
};

// "all", "Blue" or "Box03:1"
void AddPieces(std::vector<Wanted>& to, const std::string& name, const Core::ItemsDataCollection& kinds)
{
    if (name == "all")
    {
        for (int i = 1; i < EnumLimit<Core::PieceId>; ++i)
            if (kinds.Contains(Core::PieceId(i))) to.push_back({Core::PieceId(i)});
        return;
    }
    const size_t mark = std::min(name.find(':'), name.size());
    const Core::PieceId id = Core::ToPieceId(name.substr(0, mark));
    if (!kinds.Contains(id)) throw std::invalid_argument("no piece " + name);
    const std::optional<int> health = mark < name.size() ? ParseNumber<int>(name.substr(mark + 1)) : std::nullopt;
    if (mark < name.size() && health.value_or(-1) < 0) throw std::invalid_argument("no health " + name);
    to.push_back({id, health});
}

// A motion holds for its piece, and for those before it that have none.
void GiveMotion(std::vector<Wanted>& to, const std::string& name)
{
    const auto motion = ValueOf<PieceAnimation>(name);
    if (!motion) throw std::invalid_argument("no motion " + name);
    for (Wanted& one : to)
        if (!one.Motion) one.Motion = motion;
}

std::vector<Wanted> Read(const std::string& text, const Core::ItemsDataCollection& kinds)
{
    std::vector<Wanted> wanted;
    std::istringstream words(text);
    for (std::string word; words >> word;)
    {
        const size_t slash = std::min(word.find('/'), word.size());
        AddPieces(wanted, word.substr(0, slash), kinds);
        if (slash < word.size()) GiveMotion(wanted, word.substr(slash + 1));
    }
    return wanted;
}

// The sheet needs a board's services, and has them in a scope of its own.
class Sheet : public Object, public IStart
{
public:
    Sheet(Scope& scope, std::string text) : _scope(scope), _text(std::move(text)) {}

    void Start() override
    {
        const std::vector<Wanted> wanted = Read(_text, *_scope.Get<Core::BoardAssets>().Pieces);
        float area = 0;
        for (const Wanted& one : wanted) area += Area(one);
        Vector2 screen = _scope.Get<Screen>().Size();
        int columns = std::max(2, int(std::ceil(std::sqrt(area * screen.X / screen.Y) + 0.2f)));

        SceneObject& eye = _scope.Get<SceneTree>().Make(_scope, _scope.Get<SceneTree>().Root(), "Eye");
        auto& camera = eye.Add<Camera>();
        camera.Background = *Colour::Parse("#173a63");
        camera.HalfHeight = Cell * float(columns) * screen.Y / screen.X / 2;
        eye.SetPosition({Cell * float(columns - 1) / 2, -camera.HalfHeight + Cell / 2, -100});

        int x = 0, y = 0, high = 1;
        for (const Wanted& one : wanted)
        {
            Vector2Int size = SizeOf(one);
            if (x + size.X > columns) x = 0, y += std::exchange(high, 1);
            Put(one, {x, y});
            x += size.X;
            high = std::max(high, size.Y);
        }
    }

private:
    static constexpr float Cell = 1.1f;
    Vector2Int SizeOf(const Wanted& one) const
    {
        return _scope.Get<Core::BoardAssets>().Pieces->GetPieceData(one.Id)->Size;
    }
    float Area(const Wanted& one) const { return float(SizeOf(one).X * SizeOf(one).Y); }

    void Put(const Wanted& one, Vector2Int at)
    {
        auto& items = _scope.Get<ItemsCollection>();
        SceneObject& root = _scope.Get<SceneTree>().Root();
        for (int x = 0; x < SizeOf(one).X; ++x)
            for (int y = 0; y < SizeOf(one).Y; ++y)
                if (auto cell = items.GetBackground((at.X + at.Y + x + y) % 2 == 1))
                    cell->Copy(_scope, root).SetPosition({Cell * float(at.X + x), -Cell * float(at.Y + y), 0});
        if (one.Motion) Repeat(one, at).Forget();
        else Make(one, at);
    }

    PieceView& Make(const Wanted& one, Vector2Int at)
    {
        PieceView& view = _scope.Get<CustomPieceFactory>().Create(one.Id, Core::PieceInstanceId(++_last));
        view.Owner().SetPosition({Cell * float(at.X), -Cell * float(at.Y), -float(view.Layer())});
        const PieceHealth* health = view.Health();
        for (int hits = health && one.Health ? health->CurrentHealth - *one.Health : 0; hits > 0; --hits)
            view.Health()->Hit();  // which hurts no piece that is never destroyed
        return view;
    }

    // Each time with a fresh piece: some motions are its last.
    Task<> Repeat(Wanted one, Vector2Int at)
    {
        for (;;)
        {
            const Ref<PieceView> view = Make(one, at);
            co_await Delay(0.2);
            if (view->AnimationController()) view->AnimationController()->Play(*one.Motion).Forget();
            co_await Delay(1);
            view->Owner().Dispose();
        }
    }

    Scope& _scope;
    std::string _text;
    int _last = 0;
};
}  // namespace

void ShowPieces(Scope& project, const std::string& wanted)
{
    project.Add<Core::BoardAssets>(project.Get<Assets>());
    project.Add<ItemsCollection>(project.Get<Assets>());
    AddPieceFactories(project, project.Get<SceneTree>().Make(project, project.Get<SceneTree>().Root(), "Pieces"));
    project.Add<Sheet>(project, wanted).Start();
}
