namespace Vantorix.Game;

/// <summary>
/// What a hit costs the ship before it is lost. An endless battle has several lives, and losing one also lowers the
/// power level. Ship 10 has a second life of its own. A merged ship first becomes each of the two ships that it
/// consists of.
/// </summary>
public partial class PlayerShip
{
    /// <summary>The two ships that each merged ship consists of, starting with ship 11.</summary>
    [ByShip(from: Ships.FirstMergedShip)]
    static readonly (int First, int Second)[] MergedHalves =
    [
        (ShipIndex.Ship3, ShipIndex.Ship7),
        (ShipIndex.Ship2, ShipIndex.Ship8),
        (ShipIndex.Ship4, ShipIndex.Ship6),
        (ShipIndex.Ship5, ShipIndex.Ship9),
    ];

    /// <summary>
    /// How often each merged ship has split in this battle, and whether it became its first half the last time.
    /// </summary>
    readonly (int Count, bool IsFirstHalf)[] mergedShipSplits = new (int, bool)[MergedHalves.Length];

    /// <summary>Spends a life or another protection. Returns whether the ship survives.</summary>
    bool TrySurvive(BattleManager battle, BattleModeId mode)
    {
        if (!IsEndlessBattle)
            return TryStartSecondLife(restartGuard: false);
        if (LivesLeft(battle, mode) <= 0)
            return false;
        if (TryStartSecondLife(restartGuard: true))
            return true;
        if (TrySplitMergedShip())
            return true;
        if (GameContext.Instance.IsTutorial)
        {
            DieOnTutorial();
            return true;
        }
        SpendLife(battle, mode);
        if (LivesLeft(battle, mode) > 0)
            return true;
        if (!battle.Mode.IsTwoPlayerMatch && !battle.Mode.IsFourPlayerMatch)
            battle.OnShipLost();
        return false;
    }

    int LivesLeft(BattleManager battle, BattleModeId mode) =>
        mode == BattleModeId.Match ? MatchBattleManager.OwnState.Lives : battle.LivesLeft;

    void SpendLife(BattleManager battle, BattleModeId mode)
    {
        SafeZone.Activate();
        if (mode == BattleModeId.Match)
        {
            MatchBattleManager.OwnState.Lives--;
        }
        else
        {
            battle.LoseLife();
            battle.ShowAndSaveLives();
        }
        PlayDeathExplosion(rewind: false);
        if (!TrySavePower() && !RollPowerProtection())
            Controller.LowerPowerAfterDeath(PowerAfterLoss(Controller.WeaponPower));
        if (Controller.CurrentShipIndex == ShipIndex.Ship5)
            ResizeShip5Laser(isSuper: false, forced: false);
        Protection.ProtectBriefly();
        PowerDisplay.Refresh();
    }

    /// <summary>
    /// Returns half of a power level, but at least <see cref="MinPowerAfterLoss"/> if the level was higher than that.
    /// </summary>
    internal int PowerAfterLoss(int level)
    {
        int halved = HalvedPower(level);
        bool isBelowMinimum = halved < MinPowerAfterLoss && MinPowerAfterLoss < level;
        return isBelowMinimum ? MinPowerAfterLoss : halved;
    }

    /// <summary>Halves the power level, rounding down as the display counts: of 10 icons, 5 remain.</summary>
    static int HalvedPower(int level) => Math.Clamp((level + 1) / 2 - 1, 0, Math.Max(0, level));

    /// <summary>Returns whether the expert item "Power Saver" prevents a power loss, and shows its popup.</summary>
    bool TrySavePower()
    {
        BattleManager battle = BattleManager.Instance;
        if (!battle.NoPowerLossChance.RollChance(factor: 1))
            return false;
        battle.ShowExpertItemIcon(Transform.Position, ExpertItemId.PowerSaver, scale: 1, icon: null);
        return true;
    }

    /// <summary>Returns whether the tech tree's chance prevents a power loss.</summary>
    static bool RollPowerProtection() => GameRandom.Range(0f, 100) < TechProgress.StrengthOf(TechId.LastingAttack);

    /// <summary>
    /// Called after a revive, which costs no power. Power Saver therefore raises the power level instead of saving it.
    /// </summary>
    internal void GainSavedPower()
    {
        if (TrySavePower())
            Controller.RaisePower(1);
    }

    /// <summary>
    /// Switches ship 10 to its second life. Returns false if that is already used, and for all other ships.
    /// </summary>
    /// <param name="restartGuard">Whether to renew the guard of a ship that is already in its second life.</param>
    bool TryStartSecondLife(bool restartGuard)
    {
        if (Controller.CurrentShipIndex != ShipIndex.Ship10 || Ship10Guard is not { } guard)
            return false;
        guard.HideAndRefillRing();
        if (!guard.IsSecondLife)
        {
            guard.StartSecondLife();
            BattleManager.Instance.SaveLives();
            SafeZone.Activate();
            return true;
        }
        if (restartGuard)
        {
            guard.StopGuard();
            guard.ShowRingAndStartCycle();
        }
        return false;
    }

    /// <summary>
    /// Splits a merged ship: into a random half the first time, and into the other half the second time. Returns false
    /// if it has already been both, and for all other ships.
    /// </summary>
    bool TrySplitMergedShip()
    {
        const int MaxSplits = 2;
        int index = Controller.CurrentShipIndex - FirstMergedShipIndex;
        if (index < 0 || index >= mergedShipSplits.Length)
            return false;
        (int count, bool isFirstHalf) = mergedShipSplits[index];
        if (count >= MaxSplits)
            return false;
        ShowMergeFlash();
        SoundManager.SharedInstance.PlayEffect(Sounds.DroneSpawn);
        SafeZone.Activate();
        isFirstHalf = count == 0 ? GameRandom.Range(0, 2) == 0 : !isFirstHalf;
        mergedShipSplits[index] = (count + 1, isFirstHalf);
        ChangeShip(isFirstHalf ? MergedHalves[index].First : MergedHalves[index].Second);
        return true;
    }

    void LosePowerInMiniBossBattle()
    {
        if (!TrySavePower() && !RollPowerProtection())
            Controller.LowerPowerAfterDeath(HalvedPower(Controller.WeaponPower));
        ResetLasersAfterLoss();
    }

    /// <summary>Shows the new power level, also in the size of the lasers.</summary>
    void ResetLasersAfterLoss()
    {
        if (Controller.CurrentShipIndex == ShipIndex.Ship10 && Ship10Guard is { IsSecondLife: true })
            ResizeShip10Lasers(isSuper: false);
        if (Controller.CurrentShipIndex == ShipIndex.Ship5)
            ResizeShip5Laser(isSuper: false, forced: false);
        PowerDisplay.Refresh();
    }

    /// <summary>Spends a life of the match, and ends the ship's part in it if that was the last one.</summary>
    public void LoseMatchLife()
    {
        if (GameContext.Instance.IsTutorial)
        {
            DieOnTutorial();
            return;
        }
        SafeZone.Activate();
        MatchBattleManager.OwnState.Lives--;
        BattleManager.Instance.ShowAndSaveLives();
        PlayDeathExplosion(rewind: false);
        Controller.LowerPowerAfterDeath(HalvedPower(Controller.WeaponPower));
        ResetLasersAfterLoss();
        Protection.ProtectBriefly();
        if (MatchBattleManager.OwnState.Lives >= 1)
            return;
        IsDead = true;
        ClearLifeState();
        GameObject.SetActive(false);
    }
}
