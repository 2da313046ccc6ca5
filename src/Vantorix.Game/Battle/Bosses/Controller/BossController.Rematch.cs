using System.Collections;

namespace Vantorix.Game;

/// <summary>The ship that a boss drops to help the player.</summary>
/// <param name="Skin">The ship's skin, or <see cref="SelectedSkin"/>.</param>
public sealed record RematchShip(int ShipIndex, int Skin)
{
    /// <summary>Stands for the skin that the player has selected for the ship.</summary>
    public const int SelectedSkin = -1;
}

// Helps a player who has lost to this boss and never beaten it. The boss drops another ship to fly, and one particular
// ship and skin also get a shower of power-ups.
public partial class BossController
{
    const string SlowMotionKey = "rematch";

    /// <summary>The ship that, without upgrades, does the most damage to bosses at any stage of the game.</summary>
    internal const int HelpfulShipIndex = ShipIndex.Ship6;

    /// <summary>The next best ship, for players who already fly the first.</summary>
    internal const int SecondHelpfulShipIndex = ShipIndex.Ship8;

    /// <summary>The ship to drop; null if this boss drops none.</summary>
    public RematchShip? RematchShip;
    public bool HasDroppedRematchShip;
    public bool HasShoweredPowerUps;
    bool hasConsideredRematchHelp;

    bool HasPlayerOnlyLost => GetBossLosses(BossId) > 0 && GetBossWins(BossId) == 0;

    /// <summary>
    /// Notes against which boss the player fights. Then drops the ship, in slow motion, if the player needs it.
    /// </summary>
    IEnumerator OfferRematchHelp()
    {
        yield return null;
        if (hasConsideredRematchHelp || BossId == "" || Battle is not { Mode.IsMatch: false } battle)
            yield break;
        hasConsideredRematchHelp = true;
        battle.RecordBossId = BossId;
        yield return Wait.Seconds(0.1f);
        if (HasDroppedRematchShip || IsWithoutRematchHelp(battle) || RematchShip is not { } ship || !HasPlayerOnlyLost)
            yield break;
        DropRematchShip(ship);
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
        battle.Mode.IsBossRush
        || battle.Mode.IsSurvival
        || battle.Mode.IsUniverseX
        || battle.Mode.IsWorldBoss
        || battle.Mode.IsClanBoss;

    void DropRematchShip(RematchShip ship)
    {
        bool isCurrentShip = ship.Skin == RematchShip.SelectedSkin && ship.ShipIndex == TheShip.Index;
        int shipIndex = isCurrentShip ? SecondHelpfulShipIndex : ship.ShipIndex;
        DropRematchPickup(shipIndex, ship.Skin, new Vector2(0, -0.5f));
        HasDroppedRematchShip = true;
        // Only one ship is dropped per fight, even against a pair of bosses.
        Sibling?.HasDroppedRematchShip = true;
    }

    /// <param name="type">The index of a ship, or another type of pickup.</param>
    static void DropRematchPickup(int type, int skin, Vector2 position) =>
        Pools.Spawn<Pickup>("Bonus", position).SetType(type, skin);

    /// <summary>Called when the player has changed to another ship.</summary>
    public static void OnShipChanged()
    {
        foreach (BossController boss in AllBosses)
            boss.StartPowerUpShower();
    }

    /// <summary>Starts the shower of power-ups if the ship is the one that gets it.</summary>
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
            DropRematchPickup(Pickup.PowerUp, RematchShip.SelectedSkin, position);
            Battle?.ShowExpertItemIcon(position, ExpertItemId.Scavenger, scale: 0.6f);
        } while (++count < GameRandom.Range(5, 9));
    }

    /// <summary>Ends the slow motion, in case the battle is left while the ship is dropped.</summary>
    protected override void OnDisable()
    {
        GameSpeed.Release(SlowMotionKey);
        base.OnDisable();
    }
}
