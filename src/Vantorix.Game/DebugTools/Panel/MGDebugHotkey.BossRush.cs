namespace Vantorix.Game;

// The boss rush, for who has no week to wait: turns, coins and levels.
public partial class MGDebugHotkey
{
    static DevControl[] BossRushControls() =>
    [
        DevControl.Press(("Free turn", static () => NewbieEventManager.SetBossRushFreeTurn(1)), ("5000 coins", static () => NewbieEventManager.SetBossRushCoin(5000, null, TransactionSource.Cheat))),
        DevControl.Slide("Level", 1, RushLadder.Levels, static () => NewbieEventManager.GetBossRushLevel(), static to => SetRushLevel((int)to)),
        DevControl.Press(("Beat the level", static () => RushReports.Add(GAMESTATE.raidLeague.season, GAMESTATE.raidLeague.lvBoss, 100)), ("New offers", RushShop.Renew)),
        DevControl.Press(("Begin anew", ResetRush)),
    ];

    /// <summary>Until the server tells the true one.</summary>
    static void SetRushLevel(int level)
    {
        DecodeData.Set(GAMESTATE.BOSS_RUSH_LV, level);
        GAMESTATE.raidLeague.lvBoss = level;
    }

    static void ResetRush()
    {
        NewbieEventManager.SetBossRushFreeTurn(0);
        NewbieEventManager.SetBossRushCrystalTurn(0);
        NewbieEventManager.SetBossRushVideoTurn(0);
        NewbieEventManager.BossRushShip = 0;
        for (int slot = 0; slot < NewbieEventManager.DroneSlots; slot++)
            NewbieEventManager.SetBossRushDrone(slot, 0);
        SetRushLevel(1);
        RushShop.Renew();
    }
}
