namespace Vantorix.Game;

/// <summary>Battles with several lives, ship 10's second life, and merged ships that split before they die.</summary>
public partial class Player
{
    /// <summary>The two ships that each merged ship splits into, starting with ship 11.</summary>
    [ByShip(from: Ships.FirstMerged)]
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
    readonly (int Count, int Half)[] splits = [(0, -1), (0, -1), (0, -1), (0, -1)];

    /// <summary>Halves the power level, rounding down as the display counts: of 10 icons, 5 remain.</summary>
    static int HalvedPower(int level) => Math.Clamp((level + 1) / 2 - 1, 0, Math.Max(0, level));

    void LosePowerInMiniBossBattle()
    {
        if (!TrySavePower() && !RollPowerProtection())
            playerCtrl.DownBull(HalvedPower(playerCtrl.levelBull));
        ResetLasersAfterLoss();
    }

    /// <summary>Returns whether the tech tree's chance prevents a power loss.</summary>
    static bool RollPowerProtection() => Rng.Range(0f, 100) < TechManager.GetTechStat(TechID.MAINTAIN_ATTACK);

    /// <summary>Returns whether the expert item "Power Saver" prevents a power loss, and shows its popup.</summary>
    bool TrySavePower()
    {
        GameManager battle = GameManager.Instance;
        if (!battle.mod_NoPowerLossChance.Check(1))
            return false;
        battle.PlayEIPopUpEffect(Transform.Position, ExpertItemId.PowerSaver, 1, null);
        return true;
    }

    /// <summary>
    /// Raises the power level if Power Saver triggers, because a revival costs no power that it could save.
    /// </summary>
    internal void GainSavedPower()
    {
        if (TrySavePower())
            playerCtrl.LevelBullUp(1);
    }

    void ResetLasersAfterLoss()
    {
        if (playerCtrl.typeBull == ShipIndex.Ship10 && ship10Controller is { isSecondLife: true })
            SetLevelLaser10(false);
        if (playerCtrl.typeBull == ShipIndex.Ship5)
            SetLevelLaser5(false, false);
        PlayerController.RefreshPowerDisplay();
    }

    int LivesLeft(GameManager battle, GamePlayMode mode) =>
        mode == GamePlayMode.PVP ? PvPGameManager.playerData.life : battle.endlessLife;

    /// <summary>Spends a life or another protection. Returns whether the ship survives.</summary>
    bool TrySurvive(GameManager battle, GamePlayMode mode)
    {
        if (!endless)
            return SpendSecondLife(restartSkill: false);
        if (LivesLeft(battle, mode) <= 0)
            return false;
        if (SpendSecondLife(restartSkill: true))
            return true;
        if (SplitMergedShip())
            return true;
        if (GameContext.Instance.isTutorial)
        {
            DieOnTutorial();
            return true;
        }
        SpendLife(battle, mode);
        if (LivesLeft(battle, mode) > 0)
            return true;
        if (!battle.multiPlayer && !battle.fourPvP)
            battle.OnShipLost();
        return false;
    }

    void SpendLife(GameManager battle, GamePlayMode mode)
    {
        ActivateSafeZone();
        if (mode == GamePlayMode.PVP)
        {
            PvPGameManager.playerData.life--;
        }
        else
        {
            battle.LoseLife();
            battle.SaveLife();
        }
        PlayDeadExplosion(false);
        if (!TrySavePower() && !RollPowerProtection())
            playerCtrl.DownBull(PowerAfterLoss(playerCtrl.levelBull));
        if (playerCtrl.typeBull == ShipIndex.Ship5)
            SetLevelLaser5(false, false);
        SetInvul(2);
        PlayerController.RefreshPowerDisplay();
    }

    internal int PowerAfterLoss(int level)
    {
        int halved = HalvedPower(level);
        return halved < pvpMinDownBull && pvpMinDownBull < level ? pvpMinDownBull : halved;
    }

    /// <summary>
    /// Switches ship 10 to its second life. Returns false if that is already used, and for all other ships.
    /// </summary>
    bool SpendSecondLife(bool restartSkill)
    {
        if (playerCtrl.typeBull != ShipIndex.Ship10 || ship10Controller is not { } controller)
            return false;
        controller.DisableSkill();
        if (!controller.isSecondLife)
        {
            controller.ChangeLife();
            GameManager.Instance.SaveLives();
            ActivateSafeZone();
            return true;
        }
        if (restartSkill)
        {
            controller.StopSkill();
            controller.ReStartSkill();
        }
        return false;
    }

    bool SplitMergedShip()
    {
        int ship = playerCtrl.typeBull;
        int index = ship - FirstMergedShip;
        if (index < 0 || index >= splits.Length || splits[index].Count > 1)
            return false;
        DieShipMerge(ship, ref splits[index].Count, ref splits[index].Half);
        return true;
    }

    /// <summary>
    /// Splits a merged ship into a random half the first time, and into the other half the second time.
    /// </summary>
    public void DieShipMerge(int shipIndex, ref int countShipRevive, ref int cacheShipRevive)
    {
        if (countShipRevive > 1)
            return;
        ShowMergeFlash();
        SoundManager.instance.PlaySoundFx(Sounds.SOUND_DRONE_SPAWN);
        ActivateSafeZone();
        if (countShipRevive == 0)
            cacheShipRevive = Rng.Range(1, 3);
        else
            cacheShipRevive = cacheShipRevive == 1 ? 2 : 1;
        countShipRevive++;
        int merged = shipIndex - FirstMergedShip;
        if (merged >= 0 && merged < MergedHalves.Length)
            ChangePlayer(cacheShipRevive == 1 ? MergedHalves[merged].First : MergedHalves[merged].Second);
    }

    /// <summary>Destroys the ship and spends a life of the PvP match.</summary>
    public void DieInEndless()
    {
        if (GameContext.Instance.isTutorial)
        {
            DieOnTutorial();
            return;
        }
        ActivateSafeZone();
        PvPGameManager.playerData.life--;
        GameManager.Instance.SaveLife();
        PlayDeadExplosion(false);
        playerCtrl.DownBull(HalvedPower(playerCtrl.levelBull));
        ResetLasersAfterLoss();
        SetInvul(2);
        if (PvPGameManager.playerData.life >= 1)
            return;
        isDead = true;
        ClearLifeState();
        GameObject.SetActive(false);
    }
}
