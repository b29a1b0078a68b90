#include "Engine/Motion/Skeleton.h"
#include "Engine/Data/Assets.h"
#include <cmath>

// A run only keeps the time: the pose is found when it is drawn.
class Skeleton::Run final : public Motion::Run
{
public:
    Run(Skeleton& of, std::string clip, double length, bool loops)
        : Motion::Run(of, length, loops ? -1 : 1, Kind::Skeleton), _of(of), _clip(std::move(clip)), _length(length)
    {}

private:
    void Begin() override
    {
        _of._clip = _clip;
        auto& runs = _of._runs;  // the runs before this one are over now
        while (!runs.empty() && !runs.front().Is(*this))
        {
            Motion before = runs.front();
            runs.erase(runs.begin());
            before.Kill();
        }
    }
    void Show(double place) override
    {
        _of._time = _length > 0 && std::isinf(Length()) ? std::fmod(place, _length) : place;
    }

    Skeleton& _of;
    std::string _clip;
    double _length;
};

void Skeleton::Fields(FieldList& f)
{
    Renderer::Fields(f);
    f("Data", _data)("Skins", _skins)("Clip", _first)("Loops", _firstLoops)("Speed", _speed);
}

void Skeleton::Created()
{
    ResetSlots();
    if (_data && !_first.empty()) Play(_first, _firstLoops);
}

// ---- clips ----

const SkeletonData::Clip& Skeleton::Clip(const std::string& name) const
{
    auto found = Need(_data, "the figure of " + Owner().Name).Clips.find(name);
    if (found == _data->Clips.end()) throw std::runtime_error(Owner().Name + " has no clip " + name);
    return found->second;
}

double Skeleton::ClipLength(const std::string& clip) const { return Clip(clip).Length; }

void Skeleton::StopAll()
{
    for (const Motion& run : std::exchange(_runs, {})) run.Kill();
}

Motion Skeleton::Start(const std::string& clip, bool loops, double delay)
{
    auto run = std::make_shared<Run>(*this, clip, Clip(clip).Length, loops);
    run->Speed = _speed;
    run->Delay = delay;
    _runs.push_back(_motions->Play(run));
    if (delay <= 0) run->MoveTo(0);
    return Motion(run);
}

Motion Skeleton::Play(const std::string& clip, bool loops)
{
    Clip(clip);  // a wrong name changes nothing
    StopAll();
    return Start(clip, loops, 0);
}

Motion Skeleton::Queue(const std::string& clip, bool loops)
{
    std::erase_if(_runs, [](const Motion& run) { return !run.IsRunning(); });
    double wait = 0;
    for (const Motion& run : _runs) wait += run.LoopLeft();
    return Start(clip, loops, wait);
}

void Skeleton::ShowPoseAt(const std::string& clip, double seconds)
{
    if (_clip != clip) Clip(clip);
    StopAll();
    _clip = clip;
    _time = seconds;
}

void Skeleton::SetSpeed(double speed)
{
    _speed = speed;
    for (const Motion& run : _runs) run.SetSpeed(speed);
}

// ---- looks ----

void Skeleton::SetData(std::shared_ptr<const SkeletonData> data)
{
    StopAll();
    _data = std::move(data);
    _clip.clear();
    Created();
}

void Skeleton::SetSkin(const std::vector<std::string>& skins)
{
    _skins = skins;
    ResetSlots();
}

std::vector<std::string> Skeleton::SlotsOf(const std::string& skin) const
{
    std::vector<std::string> slots;
    auto found = Need(_data, "the figure of " + Owner().Name).Skins.find(skin);
    if (found != _data->Skins.end())
        for (auto& [slot, attachment] : found->second) slots.push_back(slot);
    return slots;
}

Skeleton::Slot& Skeleton::At(const std::string& slot)
{
    for (size_t i = 0; i < _slots.size(); ++i)
        if (_data->Slots[i].Name == slot) return _slots[i];
    throw std::runtime_error(Owner().Name + " has no slot " + slot);
}

void Skeleton::ResetSlots()
{
    _slots.clear();
    if (!_data) return;
    for (auto& slot : _data->Slots) _slots.push_back({White, slot.Attachment, slot.IsVisible});
    for (auto& name : _skins)
    {
        auto skin = _data->Skins.find(name);
        if (skin == _data->Skins.end())
        {
            Log::Error("{0} has no skin {1}", Owner().Name, name);
            continue;
        }
        for (auto& [slot, attachment] : skin->second) At(slot).Attachment = attachment;
    }
}

void Skeleton::Reset()
{
    StopAll();
    _clip.clear();
    _time = 0;
    ResetSlots();
}

// ---- drawing ----

void Skeleton::Pose(const SkeletonData::Clip& clip)
{
    using Kind = SkeletonData::Kind;
    for (const SkeletonData::Track& track : clip.Tracks)
    {
        auto next = std::upper_bound(
            track.Keys.begin(), track.Keys.end(), _time, [](double time, auto& key) { return time < key.Time; });
        if (track.Keys.empty()) continue;
        const SkeletonData::Key& to = next == track.Keys.end() ? next[-1] : *next;
        const SkeletonData::Key& from = next == track.Keys.begin() ? *next : next[-1];
        double width = to.Time - from.Time;
        auto share = float(width > 0 ? from.Curve.At((_time - from.Time) / width) : 0);
        Vector2 value = Lerp(from.Value, to.Value, share);
        switch (track.What)
        {
        case Kind::Place: _joints[track.Place].Place += value; break;
        case Kind::Turn: _joints[track.Place].Turn += value.X; break;
        case Kind::Scale: _joints[track.Place].Scale = _joints[track.Place].Scale * value; break;
        case Kind::Tint: _shown[track.Place].first = _shown[track.Place].first * Lerp(from.Tint, to.Tint, share); break;
        case Kind::Attachment: _shown[track.Place].second = &from.Attachment; break;
        }
    }
}

void Skeleton::Draw(Brush& brush)
{
    if (!_data) return;
    _joints.clear();
    _places.clear();
    _shown.clear();
    for (auto& bone : _data->Bones) _joints.push_back({bone.Place, bone.Scale, bone.Turn});
    for (size_t i = 0; i < _slots.size(); ++i)
        _shown.emplace_back(_data->Slots[i].Tint * _slots[i].Tint, &_slots[i].Attachment);
    if (auto clip = _data->Clips.find(_clip); clip != _data->Clips.end()) Pose(clip->second);

    auto placement = [](Vector2 place, Vector2 scale, float turn) {
        return Placement::Of(Transform().With(place, turn, Vector3(scale, 1)));
    };
    Placement whole = brush.Place();
    for (size_t i = 0; i < _joints.size(); ++i)
    {
        int under = _data->Bones[i].Under;
        const Joint& joint = _joints[i];
        _places.push_back((under < 0 ? whole : _places[under]).After(placement(joint.Place, joint.Scale, joint.Turn)));
    }
    Colour tint = brush.Tint;
    for (size_t i = 0; i < _slots.size(); ++i)
    {
        auto& slot = _data->Slots[i];
        auto picture = _data->Attachments.find(*_shown[i].second);
        if (!_slots[i].IsVisible || picture == _data->Attachments.end() || !picture->second) continue;
        brush.PutAt((slot.On < 0 ? whole : _places[slot.On]).After(placement(slot.Place, {1, 1}, slot.Turn)));
        brush.Tint = tint * _shown[i].first;
        brush.Show(*picture->second, Bounds::Around({}, slot.Size), {.Endless = slot.Endless});
    }
    brush.PutAt(whole);
    brush.Tint = tint;
}

Bounds Skeleton::LocalExtent() const { return _data ? Bounds::Around({}, _data->Size) : Bounds{}; }
