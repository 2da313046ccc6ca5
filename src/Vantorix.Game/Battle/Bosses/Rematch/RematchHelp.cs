using System.Collections;

namespace Vantorix.Game;

/// <summary>The ship that a boss drops to help the player.</summary>
/// <param name="Skin">The ship's skin, or <see cref="SelectedSkin"/>.</param>
public sealed record RematchShip(int Ship, int Skin)
{
    /// <summary>Stands for the skin that the player has selected for the ship.</summary>
    public const int SelectedSkin = -1;
}

/// <summary>
/// Helps a player who has lost to this boss and never beaten it. The boss drops another ship to fly. If that ship can
/// use power-ups beyond its full power, a shower of them follows when the player takes it.
/// </summary>
public sealed class RematchHelp : Component
{
    const string SlowMotionKey = "rematch";

    /// <summary>The ship that, without upgrades, does the most damage to bosses at any stage of the game.</summary>
    internal const int HelpfulShip = 6;

    /// <summary>The next best ship, for players who already fly the first.</summary>
    const int SecondHelpfulShip = 8;

    RematchShip ship = null!;

    // What has happened already. Each of these happens only once in a fight.

    /// <summary>Whether the boss has checked if the player needs help.</summary>
    bool hasChecked;
    bool hasDroppedShip;
    bool hasDroppedPowerUps;

    public static void AddTo(BossController boss, RematchShip ship) => boss.GetOrAdd<RematchHelp>().ship = ship;

    /// <summary>Continues the help of a boss that this one replaces.</summary>
    public void TakeOverFrom(RematchHelp previous)
    {
        hasDroppedShip = previous.hasDroppedShip;
        hasDroppedPowerUps = previous.hasDroppedPowerUps;
    }

    protected override void OnEnable() => StartRoutine(OfferShip());

    /// <summary>Ends the slow motion, in case the battle is left while the ship is dropped.</summary>
    protected override void OnDisable() => GameSpeed.Release(SlowMotionKey);

    /// <summary>
    /// Notes against which boss the player fights. Then drops the ship, in slow motion, if the player needs it.
    /// </summary>
    IEnumerator OfferShip()
    {
        yield return null;
        if (hasChecked || BattleManager.Instance is not { } battle)
            yield break;
        hasChecked = true;
        string bossId = Get<BossController>()!.BossId;
        battle.Boss.RecordId = bossId;
        yield return Wait.Seconds(0.1f);
        bool hasPlayerOnlyLost = BossFightRecords.GetLosses(bossId) > 0 && BossFightRecords.GetWins(bossId) == 0;
        if (hasDroppedShip || !battle.Mode.DropRules.DropsRematchShips || !hasPlayerOnlyLost)
            yield break;
        DropShip();
        ToastManager.Instance.Show(Localize("boss_rematch_ship"));
        GameSpeed.Request(SlowMotionKey, 0.1f);
        yield return Wait.Seconds(0.2f);
        GameSpeed.Release(SlowMotionKey);
    }

    void DropShip()
    {
        bool isCurrentShip = ship.Skin == RematchShip.SelectedSkin && ship.Ship == TheShip.Number;
        int droppedShip = isCurrentShip ? SecondHelpfulShip : ship.Ship;
        DropPickup(Pickup.GetTypeForShip(droppedShip), ship.Skin, new Vector2(0, -0.5f));
        hasDroppedShip = true;
        // Only one ship is dropped per fight, even against a pair of bosses.
        Get<BossPair>()?.Other.Get<RematchHelp>()?.hasDroppedShip = true;
    }

    static void DropPickup(int type, int skin, Vector2 position) =>
        Pools.Spawn<Pickup>("Pickup", position).SetType(type, skin);

    /// <summary>Called when the player has changed to another ship.</summary>
    public static void OnShipChanged()
    {
        foreach (BossController boss in BossController.AllBosses)
            boss.Get<RematchHelp>()?.StartPowerUpShower();
    }

    /// <summary>Drops power-ups if the new ship can use them beyond its full power.</summary>
    void StartPowerUpShower()
    {
        if (!hasDroppedShip || hasDroppedPowerUps || TheShip.Controller is not { Weapons.Current.CanOvercharge: true })
            return;
        hasDroppedPowerUps = true;
        StartRoutine(DropPowerUps());
    }

    /// <summary>Drops five to eight power-ups. From the fifth on, a draw decides whether there is another.</summary>
    static IEnumerator DropPowerUps()
    {
        int count = 0;
        do
        {
            yield return Wait.Seconds(0.2f);
            Vector2 position = new(GameRandom.Range(-3f, 3), GameRandom.Range(3.5f, 4.5f));
            DropPickup(Pickup.PowerUp, RematchShip.SelectedSkin, position);
            BattleManager.Instance?.ExpertItems.ShowIcon(position, ExpertItemId.Scavenger, scale: 0.6f);
        } while (++count < GameRandom.Range(5, 9));
    }
}
