/*
 * Lets a developer change turns, coins, level, rewards and offers of the boss rush from the panel.
 * The buttons for turns, coins and rewards go through ChangeRush, which updates an open lobby
 * after the change. The level is kept in two places, so both the slider and ResetRush set it
 * through SetRushLevel.
 */
namespace Vantorix.Game;

// Controls for testing the boss rush without waiting a week.
public partial class DevPanel
{
    static DevControl[] BossRushControls() =>
        [
            DevControl.Buttons(
                ("Free turn", static () => ChangeRush(static () => BossRushState.AddFreeTurns(1))),
                (
                    "5000 coins",
                    static () => ChangeRush(static () => BossRushState.AddCoins(5000, null, TransactionSource.Cheat))
                )
            ),
            DevControl.Slider(
                "Level",
                1,
                BossRushRules.LevelCount,
                static () => BossRushState.GetUnlockedLevel(),
                static level => SetRushLevel((int)level)
            ),
            DevControl.Buttons(("Win level", WinRushLevel), ("New offers", BossRushShop.DrawOffers)),
            DevControl.Buttons(
                ("Win place 1", static () => GrantRushReward(1)),
                ("Win place 2", static () => GrantRushReward(2)),
                ("Win place 3", static () => GrantRushReward(3))
            ),
            DevControl.Buttons(("Reset boss rush", ResetRush)),
        ];

    /// <summary>Makes a change and refreshes the lobby if it is open.</summary>
    static void ChangeRush(Action change)
    {
        // The change must run first, because the lobby is refreshed to show its result.
        change();
        if (BossRushLobbyPopup.HasInstance)
            BossRushLobbyPopup.Instance.Refresh();
    }

    /// <summary>
    /// Adds a report of a full defeat for the season's current level; the level itself is not
    /// raised here.
    /// </summary>
    static void WinRushLevel()
    {
        const int DefeatedPercent = 100;
        BossRushReports.Add(
            ServerAnnouncements.BossRushSeason.Number,
            ServerAnnouncements.BossRushSeason.UnlockedLevel,
            DefeatedPercent
        );
    }

    /// <summary>Grants the season's reward for that place in the player's league.</summary>
    internal static void GrantRushReward(int place)
    {
        // A league below 1 counts as league 1. The prizes are granted in the loop, before the
        // popup that lists them opens.
        RewardList rewards = new();
        foreach (Prize prize in BossRushBook.AwardOf(Math.Max(1, ServerAnnouncements.BossRushSeason.League), place))
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Cheat);
        ChangeRush(() => RewardPopup.Instance.Show(rewards));
    }

    /// <summary>Sets the level until the server sends the real one.</summary>
    static void SetRushLevel(int level)
    {
        ProtectedData.Set(SaveKeys.BossRushLevel, level);
        ServerAnnouncements.BossRushSeason.UnlockedLevel = level;
    }

    internal static void ResetRush()
    {
        // The lobby is closed first, since the steps below do not refresh it.
        if (BossRushLobbyPopup.HasInstance)
            BossRushLobbyPopup.Instance.Hide();
        BossRushState.ResetTurnsAndRenewals();
        BossRushState.ShipNumber = 0;
        for (int slot = 0; slot < BossRushState.DroneSlots; slot++)
            BossRushState.SetDrone(slot, 0);
        SetRushLevel(1);
        // Adding the negated balance leaves zero: 5000 coins get a change of -5000.
        BossRushState.AddCoins(-BossRushState.GetCoins(), null, TransactionSource.Cheat);
        BossRushShop.DrawOffers();
    }
}
