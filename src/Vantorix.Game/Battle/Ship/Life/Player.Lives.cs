namespace Vantorix.Game;

/// <summary>Battles with several lives, ship 10's second life, and merged ships that split in two before they die.</summary>
public partial class Player
{
    /// <summary>The halves of each merged ship, by weapon index from ship 11.</summary>
    [ByShip(from: Ships.FirstMerged)]
    static readonly (int First, int Second)[] MergedHalves = [(2, 6), (1, 7), (3, 5), (4, 8)];

    /// <summary>How often each merged ship has split in this battle, and into which half last: 1, 2, or -1 before.</summary>
    readonly (int Count, int Half)[] splits = [(0, -1), (0, -1), (0, -1), (0, -1)];

    /// <summary>Half the level, rounded down, in the way the display counts: 5 of 10 icons stay.</summary>
    static int HalvedPower(int level) => Math.Clamp((level + 1) / 2 - 1, 0, Math.Max(0, level));

    void LosePowerInMiniBossBattle()
    {
        if (!IsPowerSaved() && !KeepsPower)
            playerCtrl.DownBull(HalvedPower(playerCtrl.levelBull));
        ResetLasersAfterLoss();
    }

    /// <summary>The tech tree gives a chance of it.</summary>
    static bool KeepsPower => Rng.Range(0f, 100) < TechManager.GetTechStat(TechID.MAINTAIN_ATTACK);

    /// <summary>The expert item "Power Saver" takes effect.</summary>
    bool IsPowerSaved()
    {
        GameManager battle = GameManager.Instance;
        if (!battle.mod_NoPowerLossChance.Check(1))
            return false;
        battle.PlayEIPopUpEffect(Transform.Position, ExpertItemId.PowerSaver, 1, null);
        return true;
    }

    /// <summary>Where a death costs no power, the item has the revived ship gain some.</summary>
    internal void GainSavedPower()
    {
        if (IsPowerSaved())
            playerCtrl.LevelBullUp(1);
    }

    void ResetLasersAfterLoss()
    {
        if (playerCtrl.typeBull == 9 && ship10Controller is { isSecondLife: true })
            SetLevelLaser10(false);
        if (playerCtrl.typeBull == 4)
            SetLevelLaser5(false, false);
        PlayerController.RefreshPowerDisplay();
    }

    int LivesLeft(GameManager battle, GamePlayMode mode) =>
        mode == GamePlayMode.PVP ? PvPGameManager.playerData.life : battle.endlessLife;

    /// <summary>True when the ship flies on.</summary>
    bool IsSparedByLives(GameManager battle, GamePlayMode mode)
    {
        if (!endless)
            return SpendSecondLife(restart: false);
        if (LivesLeft(battle, mode) <= 0)
            return false;
        if (SpendSecondLife(restart: true))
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
            battle.LoseShip();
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
        if (!IsPowerSaved() && !KeepsPower)
            playerCtrl.DownBull(PowerAfterLoss(playerCtrl.levelBull));
        if (playerCtrl.typeBull == 4)
            SetLevelLaser5(false, false);
        SetInvul(2);
        PlayerController.RefreshPowerDisplay();
    }

    internal int PowerAfterLoss(int level)
    {
        int halved = HalvedPower(level);
        return halved < pvpMinDownBull && pvpMinDownBull < level ? pvpMinDownBull : halved;
    }

    /// <summary>Ship 10 has two lives of its own.</summary>
    bool SpendSecondLife(bool restart)
    {
        if (playerCtrl.typeBull != 9 || ship10Controller is not { } rig)
            return false;
        rig.DisableSkill();
        if (!rig.isSecondLife)
        {
            rig.ChangeLife();
            GameManager.Instance.KeepLives();
            ActivateSafeZone();
            return true;
        }
        if (restart)
        {
            rig.StopSkill();
            rig.ReStartSkill();
        }
        return false;
    }

    bool SplitMergedShip()
    {
        int ship = playerCtrl.typeBull;
        int merged = ship - FirstMergedShip;
        if (merged < 0 || merged >= splits.Length || splits[merged].Count > 1)
            return false;
        DieShipMerge(ship, ref splits[merged].Count, ref splits[merged].Half);
        return true;
    }

    /// <summary>The first split falls to either half, the next one to the other.</summary>
    public void DieShipMerge(int shipIndex, ref int countShipRevive, ref int cacheShipRevive)
    {
        if (countShipRevive > 1)
            return;
        ShowMergeFlash();
        SoundManager.instance.PlaySoundFx(GAMESTATE.SOUND_DRONE_SPAWN);
        ActivateSafeZone();
        cacheShipRevive = countShipRevive == 0 ? Rng.Range(1, 3) : cacheShipRevive == 1 ? 2 : 1;
        countShipRevive++;
        int merged = shipIndex - FirstMergedShip;
        if (merged >= 0 && merged < MergedHalves.Length)
            ChangePlayer(cacheShipRevive == 1 ? MergedHalves[merged].First : MergedHalves[merged].Second);
    }

    /// <summary>For controls bound to it: a death that spends a life of the versus match.</summary>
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
        EndLifeState(GameManager.Instance);
        GameObject.SetActive(false);
    }
}
