namespace Vantorix.Game;

/// <summary>Battles with several lives, ship 10's second life, and merged ships that split before they die.</summary>
public partial class PlayerShip
{
    /// <summary>The two ships that each merged ship splits into, starting with ship 11.</summary>
    [ByShip(from: Ships.FirstMergedShip)]
    static readonly (int First, int Second)[] MergedHalves =
    [
        (ShipIndex.Ship3, ShipIndex.Ship7),
        (ShipIndex.Ship2, ShipIndex.Ship8),
        (ShipIndex.Ship4, ShipIndex.Ship6),
        (ShipIndex.Ship5, ShipIndex.Ship9),
    ];

    /// <summary>
    /// How often each merged ship has split in this battle, and the half it last became: 1, 2, or -1 before the first
    /// split.
    /// </summary>
    readonly (int Count, int Half)[] mergedShipSplits = [(0, -1), (0, -1), (0, -1), (0, -1)];

    /// <summary>Halves the power level, rounding down as the display counts: of 10 icons, 5 remain.</summary>
    static int HalvedPower(int level) => Math.Clamp((level + 1) / 2 - 1, 0, Math.Max(0, level));

    void LosePowerInMiniBossBattle()
    {
        if (!TrySavePower() && !RollPowerProtection())
            Controller.LowerPowerAfterDeath(HalvedPower(Controller.WeaponPower));
        ResetLasersAfterLoss();
    }

    /// <summary>Returns whether the tech tree's chance prevents a power loss.</summary>
    static bool RollPowerProtection() => GameRandom.Range(0f, 100) < TechProgress.StrengthOf(TechId.MAINTAIN_ATTACK);

    /// <summary>Returns whether the expert item "Power Saver" prevents a power loss, and shows its popup.</summary>
    bool TrySavePower()
    {
        BattleManager battle = BattleManager.Instance;
        if (!battle.NoPowerLossChance.RollChance(1))
            return false;
        battle.ShowExpertItemIcon(Transform.Position, ExpertItemId.PowerSaver, 1, null);
        return true;
    }

    /// <summary>
    /// Raises the power level if Power Saver triggers, because a revival costs no power that it could save.
    /// </summary>
    internal void GainSavedPower()
    {
        if (TrySavePower())
            Controller.RaisePower(1);
    }

    void ResetLasersAfterLoss()
    {
        if (Controller.CurrentShipIndex == ShipIndex.Ship10 && Ship10Guard is { IsSecondLife: true })
            ResizeLaser10(false);
        if (Controller.CurrentShipIndex == ShipIndex.Ship5)
            ResizeLaser5(false, false);
        PlayerController.RefreshPowerDisplay();
    }

    int LivesLeft(BattleManager battle, GamePlayMode mode) =>
        mode == GamePlayMode.PVP ? MatchGameManager.OwnState.Lives : battle.LivesLeft;

    /// <summary>Spends a life or another protection. Returns whether the ship survives.</summary>
    bool TrySurvive(BattleManager battle, GamePlayMode mode)
    {
        if (!IsEndlessBattle)
            return TryStartSecondLife(restartSkill: false);
        if (LivesLeft(battle, mode) <= 0)
            return false;
        if (TryStartSecondLife(restartSkill: true))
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
        if (!battle.IsTwoPlayerMatch && !battle.IsFourPlayerMatch)
            battle.OnShipLost();
        return false;
    }

    void SpendLife(BattleManager battle, GamePlayMode mode)
    {
        ActivateSafeZone();
        if (mode == GamePlayMode.PVP)
        {
            MatchGameManager.OwnState.Lives--;
        }
        else
        {
            battle.LoseLife();
            battle.ShowAndSaveLives();
        }
        PlayDeathExplosion(false);
        if (!TrySavePower() && !RollPowerProtection())
            Controller.LowerPowerAfterDeath(PowerAfterLoss(Controller.WeaponPower));
        if (Controller.CurrentShipIndex == ShipIndex.Ship5)
            ResizeLaser5(false, false);
        ExtendInvulnerability(2);
        PlayerController.RefreshPowerDisplay();
    }

    internal int PowerAfterLoss(int level)
    {
        int halved = HalvedPower(level);
        return halved < MinPowerAfterLoss && MinPowerAfterLoss < level ? MinPowerAfterLoss : halved;
    }

    /// <summary>
    /// Switches ship 10 to its second life. Returns false if that is already used, and for all other ships.
    /// </summary>
    bool TryStartSecondLife(bool restartSkill)
    {
        if (Controller.CurrentShipIndex != ShipIndex.Ship10 || Ship10Guard is not { } controller)
            return false;
        controller.HideAndRefillRing();
        if (!controller.IsSecondLife)
        {
            controller.StartSecondLife();
            BattleManager.Instance.SaveLives();
            ActivateSafeZone();
            return true;
        }
        if (restartSkill)
        {
            controller.StopGuard();
            controller.ShowRingAndStartCycle();
        }
        return false;
    }

    bool TrySplitMergedShip()
    {
        int ship = Controller.CurrentShipIndex;
        int index = ship - FirstMergedShipIndex;
        if (index < 0 || index >= mergedShipSplits.Length || mergedShipSplits[index].Count > 1)
            return false;
        SplitIntoHalf(ship, ref mergedShipSplits[index].Count, ref mergedShipSplits[index].Half);
        return true;
    }

    /// <summary>
    /// Splits a merged ship into a random half the first time, and into the other half the second time.
    /// </summary>
    public void SplitIntoHalf(int shipIndex, ref int countShipRevive, ref int cacheShipRevive)
    {
        if (countShipRevive > 1)
            return;
        ShowMergeFlash();
        SoundManager.SharedInstance.PlayEffect(Sounds.DroneSpawn);
        ActivateSafeZone();
        if (countShipRevive == 0)
            cacheShipRevive = GameRandom.Range(1, 3);
        else
            cacheShipRevive = cacheShipRevive == 1 ? 2 : 1;
        countShipRevive++;
        int merged = shipIndex - FirstMergedShipIndex;
        if (merged >= 0 && merged < MergedHalves.Length)
            ChangeShip(cacheShipRevive == 1 ? MergedHalves[merged].First : MergedHalves[merged].Second);
    }

    /// <summary>Destroys the ship and spends a life of the PvP match.</summary>
    public void LoseMatchLife()
    {
        if (GameContext.Instance.IsTutorial)
        {
            DieOnTutorial();
            return;
        }
        ActivateSafeZone();
        MatchGameManager.OwnState.Lives--;
        BattleManager.Instance.ShowAndSaveLives();
        PlayDeathExplosion(false);
        Controller.LowerPowerAfterDeath(HalvedPower(Controller.WeaponPower));
        ResetLasersAfterLoss();
        ExtendInvulnerability(2);
        if (MatchGameManager.OwnState.Lives >= 1)
            return;
        IsDead = true;
        ClearLifeState();
        GameObject.SetActive(false);
    }
}
