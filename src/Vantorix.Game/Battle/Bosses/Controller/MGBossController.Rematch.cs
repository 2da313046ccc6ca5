using System.Collections;

namespace Vantorix.Game;

// Helps a player who has lost to this boss and never beaten it: drops another ship to fly, and a shower of power-ups
// for one particular ship and skin.
public partial class MGBossController
{
    const string SlowMotionKey = "rematch";

    /// <summary>
    /// Indexes of the two ships that, without upgrades, do the most damage to bosses at any stage of the game. A player
    /// who already flies the first gets the second.
    /// </summary>
    internal const int HelpfulShip = ShipIndex.Ship6;
    internal const int OtherHelpfulShip = ShipIndex.Ship8;

    /// <summary>Index of the ship to drop, and its skin; -1 for the skin that the player has selected.</summary>
    public List<int> shipDropOnRematch = [];
    public bool droppedShipOnRematch;
    public bool droppedPowerShip10Skin5;
    bool delayInited;

    IEnumerator OfferRematchHelp()
    {
        yield return null;
        if (delayInited || bossId == "" || Battle is not { isPvP: false } battle)
            yield break;
        delayInited = true;
        battle.recordBossId = bossId;
        yield return Wait.Seconds(0.1f);
        if (
            droppedShipOnRematch
            || HasNoRematchHelp(battle)
            || shipDropOnRematch is not [var ship, var skin]
            || GetBossLosses(bossId) == 0
            || GetBossWins(bossId) > 0
        )
            yield break;
        bool isCurrentShip = skin < 0 && ship == TheShip.Index;
        Drop(isCurrentShip ? OtherHelpfulShip : ship, skin, new Vector2(0, -0.5f));
        droppedShipOnRematch = true;
        // Only one ship is dropped per fight, even against a pair of bosses.
        sibling?.droppedShipOnRematch = true;
        ToastManager.instance.Show(Localize("dialog_this_will_help"));
        TimeScale.Request(SlowMotionKey, 0.1f);
        yield return Wait.Seconds(0.2f);
        TimeScale.Release(SlowMotionKey);
    }

    /// <summary>
    /// Whether the battle is one without help: the player chose one ship for the whole run, or many players share the
    /// boss, so that a loss says nothing.
    /// </summary>
    static bool HasNoRematchHelp(GameManager battle) =>
        battle.bossRush || battle.survival || battle.isUniverseX || battle.isBossWorld || battle.isClanBoss;

    static void Drop(int type, int skin, Vector2 position) =>
        Pools.Spawn<BonusController>("Bonus", position).SetType(type, skin);

    public static void OnPlayerChangeShip()
    {
        foreach (MGBossController boss in instances)
            boss.CheckDropPowerShip10Skin5();
    }

    void CheckDropPowerShip10Skin5()
    {
        if (!droppedShipOnRematch || droppedPowerShip10Skin5 || TheShip.Controller is not { isShip10WithSkin5: true })
            return;
        droppedPowerShip10Skin5 = true;
        StartRoutine(DropPowerShip10Skin5());
    }

    IEnumerator DropPowerShip10Skin5()
    {
        int count = 0;
        do
        {
            yield return Wait.Seconds(0.2f);
            Vector2 position = new(Rng.Range(-3f, 3), Rng.Range(3.5f, 4.5f));
            Drop(BonusController.BULLET_ITEM_INDEX, -1, position);
            Battle?.PlayEIPopUpEffect(position, ExpertItemId.Scavenger, 0.6f, null);
        } while (++count < Rng.Range(5, 9));
    }

    /// <summary>Ends the slow motion, in case the battle is left while the ship is dropped.</summary>
    protected override void OnDisable()
    {
        TimeScale.Release(SlowMotionKey);
        base.OnDisable();
    }
}
