using Halcyra.Commerce;

namespace Tests.Commerce;

public class GiftTests : CloudTest
{
    [Theory]
    [InlineData("250\n", "-5", 250)]
    [InlineData("250", "a lot", 250)]
    [InlineData("", "3", 0)]
    public void A_gift_arrives_once(string soft, string hard, int expected)
    {
        Start();
        int before = Dollars = 3000;
        SaveAndUpload();
        End();
        Cloud.Put("gift_currency_soft", soft);
        Cloud.Put("gift_currency_hard", hard);
        Start();
        Until(() => !Cloud.Records.ContainsKey("gift_currency_soft"));
        Assert.Equal(before + expected, Dollars);
        for (int i = 0; i < 2; i++)
        {
            Restart();
            Pass(1);
            Assert.Equal(before + expected, Dollars);
        }
    }

    /// <summary>The gift lies in the profile, but the cloud hasn't heard of it: it isn't paid twice for that.</summary>
    [Fact]
    public void A_crash_doesnt_double_it()
    {
        Start();
        int before = Dollars = 3000;
        SaveAndUpload();
        End();
        Cloud.Put("gift_currency_soft", "250");
        Start();
        Until(() => Dollars == before + 250);
        Cloud.IsSilent = true;
        Profile.Save();
        End(crash: true);
        Assert.True(Cloud.Records.ContainsKey("gift_currency_soft"));
        Cloud.IsSilent = false;
        Start();
        Until(() => !Cloud.Records.ContainsKey("gift_currency_soft"));
        Assert.Equal(before + 250, Dollars);
    }

    /// <summary>Another machine was faster: its profile takes the place of the one that got the gift, and gets it as well.</summary>
    [Fact]
    public void It_also_comes_to_the_profile_that_the_cloud_brings_right_behind_it()
    {
        Start();
        Dollars = 1000;
        SaveAndUpload();
        Restart("second");
        Dollars = 2000;
        End("first");
        Cloud.Put("gift_currency_soft", "250");
        Cloud.Failures = 100;
        HalcyraCore.KickStart();
        Pass(0.2);
        PlayFabManager.Instance.LoadLocalProfile();
        Assert.Equal(1000, Dollars);
        Cloud.Failures = 0;
        PlayFabManager.IsPlayerAtRest = null; // There is no main menu here.
        PlayFabManager.OnQuestion += question => question.Answer(takesCloud: true);
        PlayFabManager.Instance.LogIn();
        Until(() => Dollars == 2250);
        Until(() => !Cloud.Records.ContainsKey("gift_currency_soft"));
        Restart();
        Assert.Equal(2250, Dollars);
    }
}
