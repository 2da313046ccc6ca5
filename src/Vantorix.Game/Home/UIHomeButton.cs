namespace Vantorix.Game;

/// <summary>Buttons of the home screen that come with the campaign level.</summary>
[Priority(-10)]
public sealed partial class UIHomeButton : Component
{
    public GameObject? btnZorvaneShop, btnVideoRecord, btnPiggyBank, btnLeaderboard, btnEvent, btnPVP, btnBattlePass;
    public GameObject? iconShop, iconQuest, iconTalent, iconClan;

    /// <summary>The campaign level as the screen found it.</summary>
    public int lvCheck { get; private set; }

    protected override void Wake()
    {
        lvCheck = DecodeData.Get(GAMESTATE.LEVEL);
        (int Above, GameObject?[] Buttons)[] gates =
        [
            (4, [iconShop, iconQuest]), (8, [iconTalent, btnZorvaneShop, btnPiggyBank]),
            (12, [btnPVP, btnEvent, btnBattlePass, btnVideoRecord]), (20, [iconClan, btnLeaderboard]),
        ];
        foreach ((int above, GameObject?[] buttons) in gates)
        {
            foreach (GameObject? button in buttons)
                button?.SetActive(lvCheck > above);
        }
    }
}
