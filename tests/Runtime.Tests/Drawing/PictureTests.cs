/*
 * Draws small scenes into an unseen window and checks the colours of single pixels. Each test sets
 * the quality, then hands Draw a function that builds the scene; Draw opens the window, runs it,
 * lets a frame pass, saves the picture, reads it back and closes the window. At then picks the
 * four bytes of one pixel. Objects outlive a Draw, so a second one in the same test shows the old
 * scene with whatever its function adds or replaces.
 */
using System.Numerics;
using Runtime.Drawing;
using Runtime.Ui;
using SDL;

namespace Tests.Drawing;

/// <summary>Needs OpenGL, but no display.</summary>
public sealed class PictureTests : RuntimeTest
{
    const int Width = 160, Height = 90;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_red_car_in_front_of_the_camera_is_red_in_the_middle_of_the_picture(bool isLow)
    {
        Quality.Current = isLow ? Quality.Low : Quality.High;
        var picture = Draw(() =>
        {
            var car = SceneObject.Create("Car").Add<ModelRenderer>();
            car.Model = Assets.Find<Model>("Models/Cars/Strut");
            car.Material = new() { BaseColor = Color.Parse("FF2000") };
            var camera = SceneObject.Create("Camera").Add<Camera>();
            camera.Transform.Position = new(-6, 0.7f, 0);
            camera.Transform.LookAt(new(0, 0.7f, 0));
        });
        // A pixel is red, green, blue and alpha. In the middle, red must be above 150 and the
        // other two below 110.
        Assert.True(At(picture, 80, 45) is [> 150, < 110, < 110, ..], "the middle");
        // Row 3 is near the top, as rows count downwards. Its blue must be high, and it must not
        // pass for the car's paint.
        Assert.True(At(picture, 80, 3) is [.., > 150, _] and not [> 150, < 110, < 110, _], "the sky above");
    }

    [Fact]
    public void The_ground_is_darker_at_the_foot_of_a_crate_even_without_sun()
    {
        Quality.Current = Quality.High;
        var bare = Draw(() =>
        {
            // Without cast shadows, what darkens the ground beside the crate can't be the sun's
            // shadow.
            SceneObject.Create("Sun").Add<Light>().CastsShadows = false;
            SceneObject.Create("Lot").Add<ModelRenderer>().Model = Assets.Find<Model>("Models/Arenas/ParkingLot");
            var camera = SceneObject.Create("Camera").Add<Camera>();
            camera.Transform.Position = new(0.2f, 2, -2);
            camera.Transform.LookAt(new(0.2f, 0, -0.55f));
        });
        // Adds only the crate; lot, sun and camera are still there from the first picture, so any
        // difference comes from the crate.
        var occupied = Draw(() => SceneObject.Create("Crate").Add<ModelRenderer>().Model = Assets.Find<Model>("Models/Arenas/Pieces/Crate"));
        // Blue has to fall below 60 % of what it was: from 100, say, to 59 or less. Row 80 shows
        // ground nearer to the camera, which may differ by 2 at most.
        Assert.True(At(occupied, 80, 45)[2] < At(bare, 80, 45)[2] * 0.6, "at its foot");
        Assert.Equal(At(bare, 80, 80)[2], At(occupied, 80, 80)[2], 2.0);
    }

    [Fact]
    public void Chrome_mirrors_the_surroundings_that_a_probe_has_seen()
    {
        Quality.Current = Quality.High;
        var alone = Draw(() =>
        {
            Show("Cars/Strut", default, new() { Metal = 1 });
            // The container stands at x = -9, behind the camera, which looks from -6 towards 0. So
            // its red can get into the picture only as a reflection on the car.
            Show("Arenas/Pieces/Container", new(-9, 0, 0), new() { BaseColor = Color.Parse("FF2000") }).Angles = new(0, 90, 0);
            var camera = SceneObject.Create("Camera").Add<Camera>();
            camera.Transform.Position = new(-6, 0.7f, 0);
            camera.Transform.LookAt(new(0, 0.7f, 0));
        });
        var mirroring = Draw(() => SceneObject.Create("Surroundings").Add<ReflectionProbe>().Transform.Position = new(-5, 1, 0));
        Assert.True(Redness(mirroring) > Redness(alone) + 40, $"{Redness(mirroring)} after {Redness(alone)}");

        // Red less blue is 0 for any grey, so a car that merely gets brighter doesn't count as
        // redder.
        static int Redness(Texture picture) => At(picture, 80, 45)[0] - At(picture, 80, 45)[2];

        static Transform Show(string model, Vector3 place, Material material)
        {
            var shown = SceneObject.Create(model).Add<ModelRenderer>();
            (shown.Model, shown.Material, shown.Transform.Position) = (Assets.Find<Model>("Models/" + model), material, place);
            return shown.Transform;
        }
    }

    [Fact]
    public void Menus_lie_over_the_scene_or_stand_in_it()
    {
        Quality.Current = Quality.Low;
        var picture = Draw(() =>
        {
            var camera = SceneObject.Create("Camera").Add<Camera>();
            (camera.Object.Tag, camera.Clear, camera.Transform.Position) = ("MainCamera", Clear.Color, new(0, 0, -5));

            var screen = SceneObject.Instantiate(Assets.Find<SceneObject>("UI/Canvas")!);
            // A quarter of 160 columns is 40. So the pixel at x = 20 lies in the filled part and
            // the one at x = 60 outside it, while the sign stands in the middle at x = 80.
            var bar = SceneObject.Create("Bar", screen.Transform).Add<Image>();
            (bar.Color, bar.Fill, bar.FillAmount) = (Color.Parse("FF0000"), Fill.FromLeft, 0.25f);

            var sign = SceneObject.Create("Sign");
            sign.Add<Rect>().Size = new(1, 1);
            sign.Add<Canvas>().IsInWorld = true;
            sign.Add<Image>().Color = Color.Parse("30C040");
        });
        Assert.True(At(picture, 20, 45) is [> 250, 0, 0, ..], "the filled quarter");
        Assert.True(At(picture, 60, 45) is [0, 0, 0, ..], "the rest");
        // 30C040 is 48, 192 and 64, and each part may be less than 8 away from that.
        Assert.True(At(picture, 80, 45) is [> 40 and < 56, > 184 and < 200, > 56 and < 72, ..], "the sign in its own colour");
    }

    [Fact]
    public void A_texture_that_is_new_in_a_frame_leaves_its_shadows_alone()
    {
        Quality.Current = Quality.High;
        var known = Draw(() => ShowCar(new()));
        // The two scenes differ only in the texture, which nothing has drawn before this frame.
        var isNew = Draw(() => ShowCar(new() { DiffuseMap = { Texture = new(64, 64) } }));
        Assert.Equal(At(known, 140, 80)[0], At(isNew, 140, 80)[0], 4.0);

        static void ShowCar(Material material)
        {
            // Clears what the Draw before has left, or the old car would stand in the new one. The
            // list is a copy because destroying a root may change Roots during the loop.
            foreach (var root in Scenes.Active.Roots.ToList()) root.Destroy();
            SceneObject.Create("Sun").Add<Light>().Transform.Angles = new(60, 0, 0);
            SceneObject.Create("Lot").Add<ModelRenderer>().Model = Assets.Find<Model>("Models/Arenas/ParkingLot");
            var car = SceneObject.Create("Car").Add<ModelRenderer>();
            (car.Model, car.Material) = (Assets.Find<Model>("Models/Cars/Strut"), material);
            var camera = SceneObject.Create("Camera").Add<Camera>();
            camera.Transform.Position = new(0, 4, -9);
            camera.Transform.LookAt(default);
        }
    }

    [Fact]
    public unsafe void Nothing_is_drawn_while_the_window_is_hidden_and_at_once_when_it_is_back() => Draw(() =>
    {
        int drawn = 0;
        SceneObject.Create("Camera").Add<Camera>().Drawn += _ => drawn++;
        // The handle of the window that Draw has just opened, which is current for OpenGL on this
        // thread.
        var window = SDL3.SDL_GL_GetCurrentWindow();
        SDL3.SDL_HideWindow(window);
        Pass(0.2);
        Assert.Equal(0, drawn);
        // The window must be shown again before this function returns, as Draw goes on to let a
        // frame pass and save a picture.
        SDL3.SDL_ShowWindow(window);
        Pass(0.02);
        Assert.Equal(1, drawn);
    });

    static Texture Draw(Action build)
    {
        // Opening stays outside the try below: where it fails the test is skipped, and there is no
        // window to close.
        try { GameWindow.Open("Test", Width, Height, isSeen: false); }
        catch (InvalidOperationException exception) { Assert.Skip("OpenGL can't be had here: " + exception.Message); }
        try
        {
            build();
            // The new objects need a frame before there is anything of them to save.
            Pass(0.02);
            string file = Path.Combine(App.DataFolder, Path.GetRandomFileName() + ".png"); // It is read when it is looked at.
            GameWindow.SavePicture(file);
            var picture = Texture.FromFile(file);
            Assert.Equal((Width, Height), (picture.Width, picture.Height));
            return picture;
        }
        finally { GameWindow.Close(); }
    }

    /// <summary>
    /// Four bytes per pixel, row by row from the top: (80, 45) begins at (45 * 160 + 80) * 4 =
    /// 29120. An x of 160 or more would quietly land in the next row.
    /// </summary>
    static ReadOnlySpan<byte> At(Texture picture, int x, int y) => picture.Pixels.AsSpan((y * Width + x) * 4, 4);
}
