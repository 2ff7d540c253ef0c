using Brakka.Garage;
using Brakka.Menus;

namespace Gallery.Scenes;

/// <summary>The cars of the catalogue on the stage, seen by its camera: first as they are sold, then fitted by chance, from both sides.</summary>
sealed class Stage : GalleryScene
{
    const int SettlingFrames = 80;

    CarStage stage = null!;
    Camera camera = null!;

    public override float Seconds => 0.04f;
    public override int Pictures => 3 * CarManager.Instance.Cars.Count;

    public override void Build()
    {
        HalcyraCore.KickStart();
        var scene = Assets.Find<SceneObject>("Levels/MainMenu")!;
        scene.GetInChildren<MainMenuManager>()!.Object.IsActive = false; // Its menus would stand before the car.
        SceneObject.Instantiate(scene);
        (stage, camera) = (CarStage.Instance!, Runtime.Drawing.Camera.Main!);
        var view = SceneObject.Create("View").Add<CarStageCameraController>();
        view.CameraSetup = Assets.Find<CameraSetup>("Garage/Cameras/Stage");
        view.TakeControl();
        FrameLoop.Step(0.02); // The stage looks for its camera in its first frame, in which that must be switched on.
    }

    public override void Turn(int picture)
    {
        var cars = CarManager.Instance.Cars;
        var car = cars[picture % cars.Count];
        stage.CarDisplay!.SpawnPoint!.Angles = new(0, 150 * (picture / cars.Count), 0);
        stage.SetCarTemplate(car);
        if (picture >= cars.Count) stage.CarDisplay!.Car!.Body!.SetModifications(GarageManager.Instance.GetRandomModifications(car));
        camera.IsEnabled = false;
        for (int i = 0; i < SettlingFrames; i++) FrameLoop.Step(0.02);
        camera.IsEnabled = true;
    }
}
