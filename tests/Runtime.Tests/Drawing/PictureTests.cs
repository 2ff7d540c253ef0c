using Runtime.Devices;
using Runtime.Drawing;

namespace Tests.Drawing;

/// <summary>Needs OpenGL, but no display.</summary>
public sealed class PictureTests : RuntimeTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_red_car_in_front_of_the_camera_is_red_in_the_middle_of_the_picture(bool isLow)
    {
        Quality.Current = isLow ? Quality.Low : Quality.High;
        try { GameWindow.Open("Test", 160, 90, isSeen: false); }
        catch (InvalidOperationException exception) { Assert.Skip("OpenGL can't be had here: " + exception.Message); }
        try
        {
            var car = SceneObject.Create("Car").Add<ModelRenderer>();
            car.Model = Assets.Find<Model>("Models/Cars/Strut");
            car.Material = new() { BaseColor = Color.Parse("FF2000") };
            var camera = SceneObject.Create("Camera").Add<Camera>();
            camera.Transform.Position = new(-6, 0.7f, 0);
            camera.Transform.LookAt(new(0, 0.7f, 0));
            Pass(0.02);

            string file = Path.Combine(App.DataFolder, "picture.png");
            GameWindow.SavePicture(file);
            var picture = Texture.FromFile(file);

            Assert.Equal((160, 90), (picture.Width, picture.Height));
            Assert.True(IsRed(80, 45), "the middle");
            Assert.True(!IsRed(80, 3) && picture.Pixels[(3 * 160 + 80) * 4 + 2] > 150, "the sky above");

            bool IsRed(int x, int y) => picture.Pixels.AsSpan((y * 160 + x) * 4) is [> 150, < 110, < 110, ..];
        }
        finally { GameWindow.Close(); }
    }
}
