#include "Common/Tutorial/Tutorial.h"
#include "Common/Tutorial/TutorialLogic.h"
#include "Common/Tutorial/TutorialMessage.h"

static void AddTutorialComponents(ComponentTypes& types)
{
    types.Add<HoleFrames>();
    types.Add<TutorialHighlight>();
    types.Add<TutorialHand>();
    types.Add<TutorialMessage>();
    types.Add<TutorialView>();
}

static void AddTutorialWidgets(Scope& project)
{
    SceneObject& top = project.Get<SceneTree>().Root();
    project.Add<MergeCommons>();
    BindTemplateAsync<TutorialHighlight>(project, "tutorial/highlight", top);
    BindTemplateAsync<TutorialHand>(project, "tutorial/hand", top);
    BindTemplateAsync<TutorialMessage>(project, "tutorial/message", top);
    project.Add<TutorialView::Factory>(project);
}

const Feature TutorialFeature{.AddComponents = AddTutorialComponents, .AddToProject = AddTutorialWidgets};
