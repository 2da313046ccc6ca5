using System.Collections;

namespace Vantorix.Game;

// Helps a player who has lost to this boss and never beaten it. The boss drops another ship to fly, and one particular
// ship and skin also get a shower of power-ups.
public partial class BossController
{
    const string SlowMotionKey = "rematch";

    /// <summary>Stands for the skin that the player has selected.</summary>
    const int SelectedSkin = -1;

    /// <summary>The ship that, without upgrades, does the most damage to bosses at any stage of the game.</summary>
    internal const int HelpfulShipIndex = ShipIndex.Ship6;

    /// <summary>The next best ship, for players who already fly the first.</summary>
    internal const int SecondHelpfulShipIndex = ShipIndex.Ship8;

    /// <summary>Index of the ship to drop, and its skin; -1 for the skin that the player has selected.</summary>
    public List<int> RematchShipAndSkin = [];
    public bool HasDroppedRematchShip;
    public bool HasShoweredPowerUps;
    bool hasConsideredRematchHelp;

    /// <summary>Drops the ship at the beginning of the fight, in slow motion.</summary>
    IEnumerator OfferRematchHelp()
    {
        yield return null;
        if (hasConsideredRematchHelp || BossId == "" || Battle is not { IsPvP: false } battle)
            yield break;
        hasConsideredRematchHelp = true;
        battle.RecordBossId = BossId;
        yield return Wait.Seconds(0.1f);
        if (
            HasDroppedRematchShip
            || IsWithoutRematchHelp(battle)
            || RematchShipAndSkin is not [var ship, var skin]
            || GetBossLosses(BossId) == 0
            || GetBossWins(BossId) > 0
        )
            yield break;
        bool isCurrentShip = skin == SelectedSkin && ship == TheShip.Index;
        DropRematchPickup(isCurrentShip ? SecondHelpfulShipIndex : ship, skin, new Vector2(0, -0.5f));
        HasDroppedRematchShip = true;
        // Only one ship is dropped per fight, even against a pair of bosses.
        Sibling?.HasDroppedRematchShip = true;
        ToastManager.Instance.Show(Localize("dialog_this_will_help"));
        GameSpeed.Request(SlowMotionKey, 0.1f);
        yield return Wait.Seconds(0.2f);
        GameSpeed.Release(SlowMotionKey);
    }

    /// <summary>
    /// Whether the battle is one without help: the player chose one ship for the whole run, or many players share the
    /// boss, so that a loss says nothing.
    /// </summary>
    static bool IsWithoutRematchHelp(BattleManager battle) =>
        battle.IsBossRush || battle.IsSurvival || battle.IsUniverseX || battle.IsWorldBoss || battle.IsClanBoss;

    /// <param name="type">The index of a ship, or another type of pickup.</param>
    static void DropRematchPickup(int type, int skin, Vector2 position) =>
        Pools.Spawn<Pickup>("Bonus", position).SetType(type, skin);

    public static void OnShipChanged()
    {
        foreach (BossController boss in AllBosses)
            boss.StartPowerUpShower();
    }

    void StartPowerUpShower()
    {
        if (!HasDroppedRematchShip || HasShoweredPowerUps || TheShip.Controller is not { IsShip10WithSkin5: true })
            return;
        HasShoweredPowerUps = true;
        StartRoutine(ShowerPowerUps());
    }

    IEnumerator ShowerPowerUps()
    {
        int count = 0;
        do
        {
            yield return Wait.Seconds(0.2f);
            Vector2 position = new(GameRandom.Range(-3f, 3), GameRandom.Range(3.5f, 4.5f));
            DropRematchPickup(Pickup.PowerUp, SelectedSkin, position);
            Battle?.ShowExpertItemIcon(position, ExpertItemId.Scavenger, 0.6f, null);
        } while (++count < GameRandom.Range(5, 9));
    }

    /// <summary>Ends the slow motion, in case the battle is left while the ship is dropped.</summary>
    protected override void OnDisable()
    {
        GameSpeed.Release(SlowMotionKey);
        base.OnDisable();
    }
}
