/*
 * Times a frame of an empty scene, then starts a tutorial and times the same frame with its box
 * and pointers, so that the difference is what the guide costs. Tour holds a single Step, which
 * puts everything up when its context is entered.
 */
using Brakka.Progression;
using Halcyra.Menus;
using Runtime.Ui;

namespace Benchmarks;

/// <summary>The guide's box with three pointers, over an empty scene: the first figure is that scene alone.</summary>
static class Guide
{
    public static void Run()
    {
        HalcyraCore.KickStart();
        Scenes.Load("Transition");
        for (int i = 0; i < 50; i++) FrameLoop.Step(0.02);
        Measure.Milliseconds("frame without a guide", 0.05, () => FrameLoop.Step(0.02), mostGarbage: 0);
        TutorialManager.StartTutorial(new Tour(), ignoreIfAlreadyCompleted: false);
        Measure.Milliseconds("frame with box and three pointers", 0.1, () => FrameLoop.Step(0.02), mostGarbage: 0);
    }

    sealed class Tour() : Tutorial("BENCHMARK", "MainMessages", [new Step()]);

    sealed class Step() : TutorialStep("MM_F1S2", menuType: null)
    {
        protected override void OnEnteredContext()
        {
            // The box has to come first, as the pointers are given its ContentRoot. The targets,
            // 200 wide, start at 100, 700 and 1300 and so don't overlap.
            var box = ShowMessage()!;
            for (int i = 0; i < 3; i++)
            {
                var target = SceneObject.Create("Target", UiManager.Instance.UiRoot.MenuRoot.Transform).Add<Rect>();
                (target.Left, target.Width, target.Bottom, target.Height) = (100 + 600 * i, 200, 60, 100);
                TutorialManager.PointToObject(target, box.ContentRoot);
            }
        }
    }
}
