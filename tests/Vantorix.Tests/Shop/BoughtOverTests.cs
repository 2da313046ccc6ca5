/*
 * Checks that a screen below the shop shows new purchases once the shop closes. WordsOf collects
 * the visible texts of a scene, with or without a purchase made over it, and the test compares the
 * screen that was open during the purchase with the same screen loaded afterwards. The clock
 * stands still and the random seed is fixed, so that only outdated texts can make the two differ.
 */
namespace Vantorix.Tests;

public sealed class BoughtOverTests : IDisposable
{
    /// <summary>
    /// The clock is static, so Dispose has to put it back, or later tests would run with the
    /// stopped one.
    /// </summary>
    readonly Func<DateTime> usualClock = DeviceClock.Device;

    public BoughtOverTests()
    {
        // Stop the clock. Otherwise countdowns would differ between the compared screens.
        DeviceClock.Device = static () => new(2027, 1, 13, 12, 0, 0, DateTimeKind.Utc);
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        TypicalPlayers.Become(60);
        MGEncryptedData.SetInt("FirstShowTalent", 1);
    }

    public void Dispose() => DeviceClock.Device = usualClock;

    static void Run(float seconds)
    {
        for (int i = 0; i < seconds * 60; i++)
            World.Tick();
    }

    static string[] WordsOf(string scene, Action? bought = null)
    {
        Rng.Seed(1);
        Scenes.Load(scene);
        Run(1);
        if (bought != null)
        {
            DialogShop.Show(0, true, null);
            Run(1);
            bought();
        }
        // Hides one popup at a time and gives each a second to close. This also clears popups that
        // the scene opened by itself, so both runs end on the bare screen.
        for (; PopupManager.Instance.popupStacks.Count > 0; Run(1))
            PopupManager.Instance.SequenceHidePopup();
        return [.. GameObject.FindAll<Text>().Where(static text => text.IsActiveAndEnabled).Select(static text => text.Value)];
    }

    /// <summary>The top bar of all these screens opens the shop.</summary>
    [Theory]
    [InlineData("Card")]
    [InlineData("Event")]
    [InlineData("Vip")]
    [InlineData("DailyChallenge")]
    [InlineData("DailyTask")]
    public void Screen_below_the_shop_shows_purchases_as_soon_as_the_shop_closes(string scene)
    {
        string[] seen = WordsOf(scene, static () =>
        {
            ItemManager.AddTalentLevel(TalentID.DAMAGE, TalentSource.Spin, null);
            foreach (TypeRewardAll good in new[] { TypeRewardAll.COIN_EVENT, TypeRewardAll.VIP_POINT, TypeRewardAll.UNLOCK_SPACE9 })
                Rewards.Grant(good, 300, TransactionSource.IAP, null);
        });
        // The goods are already owned when the scene is loaded again, so this second call yields
        // the expected texts. It must come after the purchase.
        Assert.Equal(WordsOf(scene), seen);
    }
}
