/*
 * Clicks each bright price in gold or crystals as a player who has neither, and reports those that
 * open UIDialogBuyItem. The test goes through the open ways from home and their tabs. Open starts
 * the game anew before each click, so no purchase or popup affects the next one.
 */
using System.Globalization;

namespace Vantorix.Tests;

public sealed class TooDearTests : IDisposable
{
    const int Level = 60;

    public void Dispose() => World.Reset();

    /// <summary>On every way from the home screen, behind each tab: a press on a bright price never tells first that there is too little.</summary>
    [Fact]
    public void Who_has_no_money_sees_what_he_cannot_pay()
    {
        List<string> wrong = [];
        Begin();
        foreach (HomeWay way in HomeWays.All.Where(static way => way.Exists && way.IsOpen).ToArray())
        {
            Open(way, 0);
            // Tab 0 is the screen as it opens, and tab n clicks the button at index n - 1.
            for (int tab = GameObject.FindAll<HangarTab>().Count; tab >= 0; tab--)
            {
                // Open rebuilds the screen each time, so the index picks the next price until none
                // is left.
                for (int price = 0; Open(way, tab).ElementAtOrDefault(price) is { } button; price++)
                {
                    button.Click();
                    TestShip.Run(0.2f);
                    if (UIDialogBuyItem.hasInstance)
                        wrong.Add($"{way.Name}: {button.Transform.Parent?.GameObject.Name}/{button.Name}");
                }
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    static void Begin()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        ItemManager.InitInstance();
        ItemManager.BeginRun();
        TypicalPlayers.Become(Level);
        // Emptied last, after the player has been set up with whatever he owns.
        DecodeData.Set(GAMESTATE.GOLD, 0);
        DecodeData.Set(GAMESTATE.CRYSTAl, 0);
    }

    /// <summary>All bright buttons there that carry a price.</summary>
    static Button[] Open(HomeWay way, int tab)
    {
        Begin();
        Scenes.Load("Home");
        TestShip.Run(0.2f);
        way.Go();
        TestShip.Run(0.8f);
        if (tab > 0)
            GameObject.FindAll<HangarTab>()[tab - 1].button.Click();
        TestShip.Run(0.2f);
        // A price needs a gold or crystal icon and a text that is a whole number: "1,500" counts,
        // "x3" does not.
        return [.. GameObject.FindAll<Button>().Where(static button => button.IsWithinReach(0) && button.GetInParent<GoldInapp>() == null && button.Get<Image>() is { Effects.Grey: 0 }
            && button.GetAllInChildren<Image>().Exists(static picture => picture.Sprite?.Name is "icons/gold" or "icons/crystal")
            && button.GetAllInChildren<Text>().Exists(static text => int.TryParse(text.Value, NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out _)))];
    }
}
