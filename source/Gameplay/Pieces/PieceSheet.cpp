#include "Gameplay/Pieces/PieceSheet.h"
#include "Engine/Base/ParseNumber.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"
#include "Gameplay/Core/Pieces/BoardAssets.h"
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
    int Health = -1;
};

std::vector<Wanted> Read(std::istream& names, const Core::ItemsDataCollection& kinds)
{
    std::vector<Wanted> wanted;
    for (std::string name; names >> name;)
    {
        size_t mark = std::min(name.find(':'), name.size());
        if (name == "all")
        {
            for (int i = 1; i < EnumLimit<Core::PieceId>; ++i)
                if (kinds.Contains(Core::PieceId(i))) wanted.push_back({Core::PieceId(i)});
        }
        else if (Core::PieceId id = Core::ToPieceId(name.substr(0, mark)); kinds.Contains(id))
        {
            const auto health = mark < name.size() ? ParseNumber<int>(name.substr(mark + 1)) : -1;
            if (!health) throw std::invalid_argument("no health " + name);
            wanted.push_back({id, *health});
        }
        else throw std::invalid_argument("no piece " + name);
    }
    return wanted;
}

PieceAnimation ReadMotion(const std::string& name)
{
    if (auto motion = ValueOf<PieceAnimation>(name)) return *motion;
    throw std::invalid_argument("no motion " + name + "; one behind the last piece is for all");
}

// The sheet needs a board's services, and has them in a scope of its own.
class Sheet : public Object, public IStart
{
public:
    Sheet(Scope& scope, std::string text) : _scope(scope), _text(std::move(text)) {}

    void Start() override
    {
        std::istringstream text(_text.substr(0, _text.find('/')));
        std::vector<Wanted> wanted = Read(text, *_scope.Get<Core::BoardAssets>().Pieces);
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
        if (size_t mark = _text.find('/'); mark != _text.npos) Repeat(ReadMotion(_text.substr(mark + 1))).Forget();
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
        PieceView& view = _scope.Get<CustomPieceFactory>().Create(one.Id, Core::PieceInstanceId(++_last));
        view.Owner().SetPosition({Cell * float(at.X), -Cell * float(at.Y), -float(view.Layer())});
        while (one.Health >= 0 && view.Health() && view.Health()->CurrentHealth > one.Health) view.Health()->Hit();
        _views.push_back(view);
    }

    Task<> Repeat(PieceAnimation motion)
    {
        for (;;)
        {
            co_await Delay(0.2);
            for (auto& view : _views)
                if (view->AnimationController()) view->AnimationController()->Play(motion).Forget();
            co_await Delay(1);
        }
    }

    Scope& _scope;
    std::string _text;
    std::vector<Ref<PieceView>> _views;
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
