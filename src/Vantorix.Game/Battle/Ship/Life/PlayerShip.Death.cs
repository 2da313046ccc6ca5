namespace Vantorix.Game;

/// <summary>
/// The death of the ship. A fatal hit first uses up the ship's protections, one at a time and in a fixed order. Only a
/// ship without any is lost.
/// </summary>
public partial class PlayerShip
{
    public bool IsDead;

    /// <summary>Cleared by the developer tools to make the ship immortal.</summary>
    public bool CanDie = true;

    /// <summary>Number of ships lost in this battle. Deaths that a protection prevented do not count.</summary>
    public int DeathCount;

    const string DeathExplosionTemplate = "PlayerExplosion";

    GameObject? deathExplosion;

    /// <summary>
    /// Called when something destroys the ship. It survives if it has a protection, which is used up. Otherwise, it
    /// dies for good.
    /// </summary>
    /// <param name="forced">
    /// Whether to ignore that a developer has made the ship immortal, or that it only loses health in this mode.
    /// </param>
    public void Die(bool forced)
    {
        if (IsDead || Chronosphere.IsRewinding || BattleManager.IsDecided)
            return;
        bool isImmortal = !CanDie || !DeathSwitch.CanDie;
        if (isImmortal && !forced)
        {
            DevPanel.Instance?.Battle.CountDeath();
            RemoveHarmfulEffects();
            PlayDeathExplosion(rewind: false);
            return;
        }
        BattleManager battle = BattleManager.Instance;
        battle.Mode.OnFatalHit(this);
        RemoveHarmfulEffects();
        if (!TrySurvive(battle, forced))
            DieForGood(battle);
    }

    /// <summary>Uses up the first protection that the ship has, in this order. Returns false if it has none.</summary>
    bool TrySurvive(BattleManager battle, bool forced) =>
        TrySpendExtraLife()
        || TrySpendGoldenForm()
        || Chronosphere.TryUndoDeath()
        || (!forced && battle.Mode.TryLoseHealthInstead(this))
        || TryStartSecondLife(battle)
        || mergedShipSplits.TrySplit()
        || TryRespawnInTutorial()
        || TrySpendLife(battle);

    void RemoveHarmfulEffects()
    {
        Temperature.Value = ShipTemperature.Neutral;
        Controller.Debuffs.RemoveAll();
    }

    bool TrySpendExtraLife()
    {
        if (!ActiveBoosters.HasExtraLife)
            return false;
        if (TryRespawnInTutorial())
            return true;
        PlayDeathExplosion(rewind: false);
        SafeZone.UseExtraLife();
        Protection.ProtectBriefly();
        return true;
    }

    /// <summary>A ship in its golden form loses only that form.</summary>
    bool TrySpendGoldenForm()
    {
        if (BattleScreen.Instance is not { } screen || !screen.GoldenForm.IsActive)
            return false;
        PlayDeathExplosion(rewind: false);
        Protection.ProtectBriefly();
        // The golden form granted by super wings may be followed by the ship's own golden form.
        screen.GoldenForm.PrepareGauge();
        return true;
    }

    /// <summary>
    /// Starts the second life of ship 10, unless it is over. In endless modes, that also needs a life.
    /// </summary>
    bool TryStartSecondLife(BattleManager battle)
    {
        bool isEndless = battle.Mode.IsEndless;
        if (isEndless && battle.Lives.Remaining <= 0)
            return false;
        return Controller.Weapons.Current.TryStartSecondLife(restartGuard: isEndless);
    }

    /// <summary>A ship that is lost in the tutorial returns at once.</summary>
    bool TryRespawnInTutorial()
    {
        if (!GameContext.Instance.IsTutorial)
            return false;
        TutorialRespawn.Start();
        return true;
    }

    /// <summary>Spends one of the lives that only endless modes have. Returns whether there are others left.</summary>
    bool TrySpendLife(BattleManager battle)
    {
        if (!battle.Mode.IsEndless || battle.Lives.Remaining <= 0)
            return false;
        SafeZone.Activate();
        battle.Lives.Remaining--;
        battle.Lives.ShowAndSave();
        PlayDeathExplosion(rewind: false);
        PowerLoss.Apply(hasMinimum: true);
        Protection.ProtectBriefly();
        return battle.Lives.Remaining > 0;
    }

    /// <summary>
    /// Destroys the ship regardless of its protections. Used when a rule of the mode ends the player's run.
    /// </summary>
    public void Kill()
    {
        if (!IsDead)
            DieForGood(BattleManager.Instance);
    }

    /// <summary>Shows how the ship dies, and removes it. In most modes, this ends the battle.</summary>
    void DieForGood(BattleManager battle)
    {
        ClearLifeState();
        foreach (BossController boss in BossController.AllBosses)
            ShowBossVictory(boss);
        if (PongGame.Instance is { IsGameStarted: true } pong)
            pong.StopGame();
        // Battles with other players run in real time, so they skip the slow-motion death.
        if (battle.Mode.IsLive)
            PlayDeathExplosion(rewind: false);
        else
            ShipDeath.Play(this);
        IsDead = true;
        GameObject.SetActive(false);
        battle.Mode.OnShipLost(battle);
        DeathCount++;
        BattleExpertItems.Report(ExpertItemConditionId.OnDie, forced: false, enemy: null);
        SaveData.Save();
    }

    /// <summary>Makes a boss laugh and stop firing.</summary>
    static void ShowBossVictory(BossController boss)
    {
        const float LaughDelay = 0.4f;
        boss.BodyAnimator?.SetBool("isPlayerDead", true);
        // Bosses still waiting for their wave are inactive.
        if (boss.GameObject.IsActive)
            Tween.Delay(LaughDelay, boss.Laugh, boss);
        boss.Attacks.EndSpecialAttack();
        boss.StopAllGuns();
    }

    /// <summary>
    /// Clears all state that must not carry over to the next life. Call it while the ship is active, because
    /// deactivating it ends its routines.
    /// </summary>
    void ClearLifeState()
    {
        Protection.Clear();
        EndTimedShields();
        Cloak.Remove();
        IceBlock.End();
        Evolution.StopCycle();
        Controller.ClearLifeState();
        BattleCamera.LastInstance?.StopContainerShake();
    }

    /// <param name="rewind">Whether the parts of the ship come together again afterwards.</param>
    public void PlayDeathExplosion(bool rewind)
    {
        if (!rewind && PlayerBot.Instance is { Enabled: true })
            return;
        if (!deathExplosion.Exists() && Templates.Exists(DeathExplosionTemplate))
            deathExplosion = Templates.Create(DeathExplosionTemplate);
        if (deathExplosion.Exists())
        {
            deathExplosion.Transform.Position = Transform.Position;
            deathExplosion.GetInChildren<ParticleSystem>(inactive: true)?.Play();
        }
        SoundManager.Instance.PlayEffect(Sounds.ShipExplosion);
        if (!BattleManager.Instance.Mode.ShipRules.IsReplaced)
            Bodies.FindSkinController(Bodies.ShownShip)?.Explode(rewind);
    }

    /// <summary>Call it after the battle has resumed and the ship is active.</summary>
    public void Revive()
    {
        BorrowedDrone.Revive();
        IsDead = false;
        ClearLastHit();
        RemoveHarmfulEffects();
        Controller.Steering.ForgetPointerPress();
        Shields.FinishRecharging();
        SafeZone.Activate();
        PowerDisplay.Refresh();
        foreach (BossController boss in BossController.AllBosses)
            boss.BodyAnimator?.SetBool("isPlayerDead", false);
        ShieldPulses.Start();
        bigBoySquad.Start();
        Evolution.RestartCycle();
        Controller.IsTransforming = false;
        UniverseXShipLook.Instance?.PlayAnimation(UniverseXShipLook.Animation.Intro);
        if (BombAndShield.ExistingInstance?.Shield is { IsActive: true } shield)
        {
            CurrentBattle.IsShieldOrBombActive = false;
            shield.SetActive(false);
        }
        ConvoyDefenseGame.Instance?.OnPlayerRevived();
        if (Ship10Guard is { IsSecondLife: true })
            Ship10Guard.StartGuard();
    }
}
