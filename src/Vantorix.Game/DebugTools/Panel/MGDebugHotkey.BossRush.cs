/*
 * Cheats for turns, coins, level, shop offers and season prizes of the boss rush. The buttons
 * change the player's stored state directly, and ChangeRush wraps those changes that an open lobby
 * has to show at once. The level lives in two places, which SetRushLevel writes together.
 * ResetRush closes the lobby first and then puts the pieces back one by one.
 */
namespace Vantorix.Game;

// Controls for testing the boss rush without waiting a week.
public partial class MGDebugHotkey
{
    /// <summary>
    /// The delegates run on use, not when the list is built, so "Win level" reports the season and
    /// level that are current at the click, including a level just set with the slider. The slider
    /// goes straight to SetRushLevel and does not refresh an open lobby.
    /// </summary>
    static DevControl[] BossRushControls() =>
        [
            DevControl.Buttons(
                ("Free turn", static () => ChangeRush(static () => RushState.AddBossRushFreeTurn(1))),
                (
                    "5000 coins",
                    static () => ChangeRush(static () => RushState.AddBossRushCoin(5000, null, TransactionSource.Cheat))
                )
            ),
            DevControl.Slider(
                "Level",
                1,
                RushLadder.Levels,
                static () => RushState.GetBossRushLevel(),
                static level => SetRushLevel((int)level)
            ),
            DevControl.Buttons(
                (
                    "Win level",
                    static () => RushReports.Add(GAMESTATE.raidLeague.season, GAMESTATE.raidLeague.lvBoss, 100)
                ),
                ("New offers", RushShop.Renew)
            ),
            DevControl.Buttons(
                ("Win place 1", static () => WinRush(1)),
                ("Win place 2", static () => WinRush(2)),
                ("Win place 3", static () => WinRush(3))
            ),
            DevControl.Buttons(("Reset boss rush", ResetRush)),
        ];

    /// <summary>Makes a change and refreshes the lobby if it is open.</summary>
    static void ChangeRush(Action change)
    {
        // The change has to run before the refresh, or the lobby would redraw the old values.
        change();
        if (UIBossRush.hasInstance)
            UIBossRush.Instance.Refresh();
    }

    /// <summary>Grants the season's reward for that place in the player's league.</summary>
    internal static void WinRush(int place)
    {
        // Collects the prizes so that they appear together in one reward window.
        RewardList rewards = new();
        // A league below 1 is looked up as league 1, so the button also works for a player without
        // a league. The prizes are granted inside this loop, before the window opens and the lobby
        // refreshes.
        foreach (Prize prize in RushBook.AwardOf(Math.Max(1, GAMESTATE.raidLeague.league), place))
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Cheat);
        ChangeRush(() => UIRewardAll.instance.Show(rewards));
    }

    /// <summary>Sets the level until the server sends the real one.</summary>
    static void SetRushLevel(int level)
    {
        // Writes both the saved value and the one in memory. Changing just one would let code that
        // reads the other see a different level.
        DecodeData.Set(SaveKeys.BOSS_RUSH_LV, level);
        GAMESTATE.raidLeague.lvBoss = level;
    }

    internal static void ResetRush()
    {
        // The steps below do not go through ChangeRush, so an open lobby would keep showing old
        // values. Hiding it avoids that.
        if (UIBossRush.hasInstance)
            UIBossRush.Instance.Hide();
        RushState.ResetBossRushTurns();
        RushState.BossRushShip = 0;
        for (int slot = 0; slot < RushState.DroneSlots; slot++)
            RushState.SetBossRushDrone(slot, 0);
        SetRushLevel(1);
        // Coins are changed by adding, so the balance is cleared by adding its negative: 1200
        // coins get -1200 and end at 0.
        RushState.AddBossRushCoin(-RushState.GetBossRushCoin(), null, TransactionSource.Cheat);
        RushShop.Renew();
    }
}
