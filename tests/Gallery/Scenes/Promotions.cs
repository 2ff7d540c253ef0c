/*
 * Shows one invented promotion in two forms, a panel in the corner and an interstitial, over a
 * running chase. Build starts a small local web server, hands the service an item whose pictures
 * point to it, and has it display the promotion; Turn then opens the form that the picture asks
 * for.
 */
using System.Net;
using System.Text.Json;
using Halcyra.Commerce;
using Halcyra.Menus;
using Runtime.Ui;

namespace Gallery.Scenes;

/// <summary>Promotions of other games, of which the game has none: in a corner, and over the whole screen. A server of the gallery's own sends their pictures.</summary>
sealed class Promotions : MenuScene
{
    public override int Pictures => 2;
    public override float Seconds => 1.5f;

    public override void Build()
    {
        new Chase().Build();
        string address = Serve(Path.Combine(App.FindResources(), "Assets/Ads"));
        var items = new[]
        {
            new CrossPromoItem { ImageUrl = address + "Boards/Regrets.png", ImageEffectUrl = address + "Signs/Cone.png", ClickUrl = "https://example.com", Duration = 10 },
        };
        PlumcrestManager.Service!.Use(JsonSerializer.Serialize(new { items }));
        PlumcrestManager.Service.DisplayCachedPromo();
    }

    public override void Turn(int picture)
    {
        if (picture == 0) Show("UI/CrossPromoPanel").Get<Rect>()!.Left = 100;
        else Show("UI/PromoInterstitial").Get<CrossPromoInterstitialUi>()!.ShowAsInterstitial(ignoreCooldown: true);
    }

    static string Serve(string folder)
    {
        var server = new HttpListener();
        // The slash at the end is required by HttpListener prefixes, and lets the paths of the
        // pictures be appended directly.
        string address = $"http://127.0.0.1:{Random.Shared.Next(20000, 60000)}/";
        server.Prefixes.Add(address);
        server.Start();
        // Answers requests in the background for as long as the process runs, so that Build can go
        // on.
        Task.Run(async () =>
        {
            while (true)
            {
                var asked = await server.GetContextAsync();
                // AbsolutePath begins with a slash, so it joins the folder as it is:
                // /Boards/Regrets.png is read from Boards in the ads folder.
                asked.Response.Close(await File.ReadAllBytesAsync(folder + asked.Request.Url!.AbsolutePath), willBlock: false);
            }
        });
        return address;
    }
}
