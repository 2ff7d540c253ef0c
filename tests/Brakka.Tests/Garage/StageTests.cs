/*
 * Sets up the main menu's level and checks the stage in it: how the camera passes from one
 * controller to the next, and how the displayed car follows its slot. The constructor instantiates
 * the level first, because the stage and the main camera are taken from it.
 */
using System.Numerics;
using Brakka.Garage;
using Runtime.Drawing;

namespace Tests.Garage;

public class StageTests : GarageTest
{
    readonly CarStage stage;
    readonly Camera camera;

    public StageTests()
    {
        SceneObject.Instantiate(Assets.Find<SceneObject>("Levels/MainMenu")!);
        (stage, camera) = (CarStage.Instance!, Camera.Main!);
        Pass(1);
    }

    [Fact]
    public void The_camera_moves_about_the_car_and_leads_over_without_a_jump()
    {
        Assert.NotNull(stage.CameraManager!.Controller);
        var views = new[] { "Stage", "Nitro", "Hat" }.Select(View).ToArray();
        var last = camera.Transform.Position;
        for (int i = 0; i < 60; i++)
        {
            // Another view takes over every 12 frames, in the order 0, 1, 2, 0, 1.
            if (i % 12 == 0) views[i / 12 % 3].TakeControl();
            Pass(0.02);
            // A cut to the next view would show as one long step within a single frame.
            Assert.InRange(Vector3.Distance(last, camera.Transform.Position), 0, 1.2f);
            last = camera.Transform.Position;
        }
        stage.CameraManager.SetCameraController(null);
        (camera.Transform.Position, camera.FieldOfView) = (default, 20);
        Pass(0.2);
        // Without a controller nothing may move the camera, so the values set by hand must last.
        Assert.Equal((default, 20), (camera.Transform.Position, camera.FieldOfView));
    }

    [Fact]
    public void A_new_preset_shows_at_once_on_a_car_that_no_match_knows()
    {
        var slot = Crumb;
        stage.SetCarSlot(slot);
        slot.CreatePreset(setAsActive: true);
        slot.AddModification(Part("HAT_005"), isActive: true, createNotification: false);
        slot.SetActivePreset(slot.GetPreset(1));
        slot.SetActivePreset(slot.GetPreset(2));
        var car = stage.CarDisplay!.Car!;
        // Checked before any frame has run since the presets were switched, so the display can't
        // wait for an update.
        Assert.Contains(Part("HAT_005"), car.Body!.Modifications);
        Pass(2);
        Assert.False(car.NetworkObject.IsSpawned);
        Assert.True(car.Rigidbody!.IsKinematic);
        // After two seconds the car still stands at height 0, held there without a match.
        Assert.InRange(car.Transform.Position.Y, -0.1f, 0.1f);
    }

    static CarStageCameraController View(string setup)
    {
        var view = SceneObject.Create(setup).Add<CarStageCameraController>();
        view.CameraSetup = Assets.Find<CameraSetup>("Garage/Cameras/" + setup);
        return view;
    }
}
