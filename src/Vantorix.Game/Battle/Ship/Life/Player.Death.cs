namespace Vantorix.Game;

/// <summary>
/// The death of the ship. Extra lives and other protections are used up in a fixed order; without any, the ship is
/// lost.
/// </summary>
public partial class Player
{
    public bool isDead;

    /// <summary>Cleared by the developer tools to make the ship immortal.</summary>
    public bool canDie = true;

    /// <summary>Number of ships lost in this battle. Deaths that a protection prevented do not count.</summary>
    public int timesDied;

    /// <summary>Losing a life does not reduce the power level below this value, unless it was lower already.</summary>
    public int pvpMinDownBull;

    /// <summary>Template name of the death explosion.</summary>
    public string explo = "PlayerExplosion";

    GameObject? objExp;

    public void Die(bool forced)
    {
        if (isDead || isReleasingChrono || GameManager.IsDecided)
            return;
        if (!forced && !(canDie && MGBufferLite.canDie))
        {
            MGDebugHotkey.instance?.CountDeath();
            temperature = TEMPERATURE_DEFAULT;
            playerCtrl.RemoveAllDebuffs();
            PlayDeadExplosion(false);
            return;
        }
        GameManager battle = GameManager.Instance;
        if (battle.miniBossMode)
            LosePowerInMiniBossBattle();
        temperature = TEMPERATURE_DEFAULT;
        playerCtrl.RemoveAllDebuffs();
        if (SpendExtraLife() || SpendGoldenShip() || ReleaseChrono())
            return;
        GamePlayMode mode = battle.GetGameMode();
        if (mode == GamePlayMode.UniverseX && !forced)
        {
            ShipStatsManager stats = ShipStatsManager.Instance;
            stats.Hp = stats.hp - UniverseXManager.Instance.WaveDamageEvaluate;
            if (stats.hp > 0)
                return;
            PlayDeadExplosion(false);
        }
        if (TrySurvive(battle, mode) || SplitMergedShip())
            return;
        if (GameContext.Instance.isTutorial)
            DieOnTutorial();
        else
            DieForGood(battle);
    }

    bool SpendExtraLife()
    {
        if (!ItemManager.life)
            return false;
        if (GameContext.Instance.isTutorial)
        {
            DieOnTutorial();
            return true;
        }
        PlayDeadExplosion(false);
        safeZone?.SetActive(false);
        ItemManager.life = false;
        SetInvul(2);
        return true;
    }

    bool SpendGoldenShip()
    {
        if (UIGameplay.instance is not { } screen || !screen.IsGoldenShip())
            return false;
        PlayDeadExplosion(false);
        SetInvul(2);
        // The golden form granted by super wings may be followed by the ship's own golden form.
        screen.CheckHextechPower();
        return true;
    }

    /// <summary>Destroys the ship when a rule of the mode ends its run, regardless of protections.</summary>
    public void ForceDeath()
    {
        if (!isDead)
            DieForGood(GameManager.Instance);
    }

    void DieForGood(GameManager battle)
    {
        ClearLifeState();
        foreach (MGBossController boss in MGBossController.instances)
            ShowBossVictory(boss);
        if (MGPongGame.instance is { isGameStarted: true } pong)
            pong.StopGame();
        bool isMatch = battle.multiPlayer || battle.fourPvP;
        // Matches run in real time for all players, so they skip the slow-motion death.
        if (isMatch || battle.survival)
            PlayDeadExplosion(false);
        else
            ShipDeath.Play(this);
        isDead = true;
        GameObject.SetActive(false);
        if (battle.survival)
            SurvivalManager.Current?.LoseShip();
        // Matches and races in which the ship has several lives decide for themselves when they are over.
        bool modeDecidesEnd = battle.fourPvP || (endless && (isMatch || battle.survival));
        if (!modeDecidesEnd)
            battle.OnShipLost();
        timesDied++;
        GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnDie, false, null);
        MGEncryptedData.Save(checkLimit: false);
    }

    static void ShowBossVictory(MGBossController boss)
    {
        const float LaughDelay = 0.4f;
        boss.anim?.SetBool("isPlayerDead", true);
        // Bosses still waiting for their wave are inactive.
        if (boss.GameObject.Active)
            Tween.Delay(LaughDelay, boss.Laugh, boss);
        boss.PlayShotOutAnim();
        boss.StopAllShotCtrls();
    }

    /// <summary>
    /// Clears all state that must not carry over to the next life. Call it while the ship is active, because
    /// deactivating it ends its routines.
    /// </summary>
    void ClearLifeState()
    {
        ClearInvulStatus();
        DeactivateAllShields();
        StopEvade();
        EndMovementFreeze();
        EndEvolve();
        playerCtrl.ClearLifeState();
        CameraFollow.instance?.StopShakeContainer();
    }

    public void PlayDeadExplosion(bool rewind)
    {
        if (!rewind && MGPlayerAI.instance is { Enabled: true })
            return;
        if (!objExp.IsAlive() && Templates.Exists(explo))
            objExp = Templates.Create(explo);
        if (objExp.IsAlive())
        {
            objExp.Transform.Position = Transform.Position;
            objExp.GetInChildren<ParticleSystem>(true)?.Play();
        }
        SoundManager.instance.PlaySoundFx(Sounds.SOUND_EXPLOSE1);
        MGSkin_Die(rewind);
    }

    public void MGSkin_Die(bool rewind)
    {
        if (GameManager.Instance.GetGameMode() != GamePlayMode.UniverseX)
            SkinControllerOf(currentPlayerType)?.Explode(rewind);
    }
}
