/*
 * Checks that a screen beneath the shop is up to date once the shop closes. The visible texts of a
 * screen that was open during purchases are compared with those of the same scene loaded afresh
 * afterwards.
 */
namespace Vantorix.Tests;

public sealed class ShopRefreshTests : GameTest
{
    public ShopRefreshTests()
    {
        // Stop the clock. Otherwise countdowns would differ between the compared screens.
        DeviceClock.SystemClock = static () => new(2027, 1, 13, 12, 0, 0, DateTimeKind.Utc);
        TypicalPlayers.SetUpPlayer(60);
        SaveData.SetInt("FirstShowTalent", 1);
    }

    static string[] VisibleTextsOf(string scene, Action? bought = null)
    {
        // The same seed before each load keeps random content from differing between the two
        // readings.
        GameRandom.Seed(1);
        Scenes.Load(scene);
        Run(1);
        if (bought != null)
        {
            ShopPopup.Show(ShopContents.Tab.Gold);
            Run(1);
            bought();
        }
        // Closes the shop and whatever else is open, from the top down. The Run after each one
        // gives the screen below time to refresh before its texts are read.
        for (; PopupManager.Instance.OpenPopups.Count > 0; Run(1))
            PopupManager.Instance.HideTopPopup();
        return
        [
            .. GameObject
                .FindAll<Text>()
                .Where(static text => text.IsActiveAndEnabled)
                .Select(static text => text.Value),
        ];
    }

    /// <summary>The top bar of all these screens opens the shop.</summary>
    [Theory]
    [InlineData("Talent")]
    [InlineData("Event")]
    [InlineData("Vip")]
    [InlineData("DailyChallenge")]
    [InlineData("Quest")]
    public void Screen_below_the_shop_shows_purchases_as_soon_as_the_shop_closes(string scene)
    {
        // Has to come first: the purchases persist, so the later load without any serves as the
        // reference.
        string[] seen = VisibleTextsOf(
            scene,
            static () =>
            {
                TalentLevels.Raise(TalentId.Damage, TalentSource.Spin, null);
                foreach (RewardType good in new[] { RewardType.EventCoin, RewardType.VipPoint, RewardType.Ship9 })
                    Rewards.Grant(good, 300, TransactionSource.IAP, null);
            }
        );
        Assert.Equal(VisibleTextsOf(scene), seen);
    }
}
