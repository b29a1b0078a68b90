#pragma once
#include "Engine/Draw/Brush.h"
#include "Engine/Motion/Motions.h"
#include "Engine/Motion/SkeletonData.h"

// Shows a figure and plays its named clips.
class Skeleton : public Renderer
{
public:
    struct Slot
    {
        Colour Tint;  // multiplied with the clip's
        std::string Attachment;
        bool IsVisible = true;
    };

    Motion Play(const std::string& clip, bool loops);          // at once; what was queued is forgotten
    Motion Queue(const std::string& clip, bool loops);         // when the last one is over, or at the end of its loop
    void ShowPoseAt(const std::string& clip, double seconds);  // shows one moment and rests
    const std::string& Current() const { return _clip; }       // empty: it rests in its set-up
    double ClipLength(const std::string& clip) const;
    double Speed() const { return _speed; }
    void SetSpeed(double speed);

    void SetData(std::shared_ptr<const SkeletonData> data);  // begins with its first clip again
    void SetSkin(const std::vector<std::string>& skins);     // one laid over another
    std::vector<std::string> SlotsOf(const std::string& skin) const;
    Slot& At(const std::string& slot);
    void Reset();  // no clip, slots as in the set-up and the skin

    void Created() override;
    void Draw(Brush& brush) override;
    void Expect(Brush& brush) override { Draw(brush); }
    Bounds LocalExtent() const override;
    void Fields(FieldList& f) override;

private:
    class Run;
    const SkeletonData::Clip& Clip(const std::string& name) const;
    Motion Start(const std::string& clip, bool loops, double delay);
    void StopAll();
    void ResetSlots();
    void Pose(const SkeletonData::Clip& clip);

    AssetRef<SkeletonData> _data;
    std::vector<std::string> _skins;
    std::string _clip, _first;  // the first one plays when it is made
    bool _firstLoops = true;
    double _speed = 1, _time = 0;
    Service<Motions> _motions;
    std::vector<Motion> _runs;  // the playing clip, then the queued ones
    std::vector<Slot> _slots;

    struct Joint
    {
        Vector2 Place, Scale;
        float Turn;
    };
    std::vector<Joint> _joints;  // of the frame that is drawn; kept for their memory
    std::vector<Placement> _places;
    std::vector<std::pair<Colour, const std::string*>> _shown;
};
