using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Super mode: all weapons fire at their highest level for some seconds. The equipped super wing decides what happens
/// at its end.
/// </summary>
public sealed class SuperMode(PlayerController controller)
{
    /// <summary>Seconds that super mode continues after the wings start to blink.</summary>
    const float ClosingSeconds = 2;
    const float DefaultSeconds = 8;
    const float WingBlinkSeconds = 0.3f;
    const int WingBlinkCount = 4;

    public bool IsActive;

    /// <summary>Seconds since super mode began.</summary>
    public float SecondsActive;

    /// <summary>Duration without the player's bonuses.</summary>
    float baseSeconds = DefaultSeconds;

    /// <summary>Duration with the player's bonuses.</summary>
    public float TotalSeconds;

    /// <summary>
    /// Set by the first super mode of a battle and never cleared, so only that one ends with blinking wings.
    /// </summary>
    bool hasStartedWingBlink;

    /// <summary>How often the blinking wings have been shown.</summary>
    int wingBlinksShown;

    /// <summary>Damage factor of the super wing during super mode.</summary>
    public float WingDamageFactor;

    public GameObject? Wings;

    // Two super wings have animated wings of their own, if the ship contains them.
    public Animator? CypherWings;
    public Animator? PredatorWings;
    public ParticleSystem? Effect;
    public string? BurningFieldTemplate;

    Routine? phantomWingsRoutine;

    PlayerShip Ship => controller.Ship;

    /// <summary>Applies the two wings that work during super mode instead of at its end.</summary>
    internal void ApplyWingBonuses()
    {
        baseSeconds = BattleEquipment.Wing == SuperWing.Seraph ? 10 : DefaultSeconds;
        WingDamageFactor = BattleEquipment.Wing == SuperWing.Lantern ? 1.2f : 1;
    }

    /// <summary>Starts super mode as if <paramref name="secondsPassed"/> seconds of it had already passed.</summary>
    public void Start(float secondsPassed)
    {
        bool wasActive = IsActive;
        float previousSecondsLeft = TotalSeconds - SecondsActive;
        UpdateTotalSeconds();
        SuperWingReporter.ReportToMatch();
        IsActive = true;
        // If super mode was already running, it must not end earlier than before.
        SecondsActive = wasActive ? Math.Min(secondsPassed, TotalSeconds - previousSecondsLeft) : secondsPassed;
        SoundManager.SharedInstance.PlayEffect("super-power");
        ShowWings(true);
        controller.Weapons.Current.ResizeLasers();
        if (BattleEquipment.Wing == SuperWing.Hawk)
            Ship.HawkShield.StartIfDown();
        else if (
            BattleEquipment.Wing == SuperWing.Golden
            && controller.CurrentShip <= GoldenShipWorkshop.ShipsWithParts
        )
            BattleScreen.Instance?.GoldenShip.ActivateOnce();
        PowerDisplay.Refresh();
        BattleExpertItems.Report(ExpertItemConditionId.OnSuper, forced: false, enemy: null);
    }

    /// <summary>Shows or hides the wings, together with the effects of super mode.</summary>
    /// <param name="isBlinking">Whether animated wings skip the animation with which they open.</param>
    void ShowWings(bool isOn, bool isBlinking = false)
    {
        CypherWings?.GameObject.SetActive(false);
        PredatorWings?.GameObject.SetActive(false);
        Wings?.SetActive(false);
        Animator? animatedWings = BattleEquipment.Wing switch
        {
            SuperWing.Cypher => CypherWings,
            SuperWing.Predator => PredatorWings,
            _ => null,
        };
        (animatedWings?.GameObject ?? Wings)?.SetActive(isOn);
        if (isOn && isBlinking)
            animatedWings?.Play("Idle");
        BattleEffects.SetPlaying(Effect, isOn);
        const float UntilHidden = -1;
        if (isOn)
            ScreenEffects.Show(ScreenEffect.Super, UntilHidden);
        else
            ScreenEffects.Hide(ScreenEffect.Super);
    }

    internal void UpdateTotalSeconds()
    {
        TotalSeconds =
            baseSeconds
            + Talent.Of(TalentId.SuperTime).Bonus
            + PilotManager.Instance.SkillBonuses[(int)PilotSkill.SuperTime]
            + PlayerHangar.SuperSecondsPerWingStar * PlayerHangar.GetWingStars(BattleEquipment.Wing);
        if (BattleManager.Instance.Squad.TryExtendSuperMode())
            TotalSeconds *= 1.5f;
    }

    /// <summary>Ends super mode when its time is up. For the last two seconds, the wings blink as a warning.</summary>
    internal void Update()
    {
        if (!IsActive)
            return;
        SecondsActive += Time.Delta;
        if (SecondsActive >= TotalSeconds && !hasStartedWingBlink)
        {
            hasStartedWingBlink = true;
            wingBlinksShown = 0;
            ShowBlinkingWings();
        }
        if (SecondsActive > TotalSeconds + ClosingSeconds)
            End();
    }

    void End()
    {
        UseWingSkill();
        IsActive = false;
        SoundManager.SharedInstance.PlayEffect("transform-end", 0.6f);
        controller.Weapons.Current.ResizeLasers();
        PowerDisplay.Refresh();
        SecondsActive = 0;
        ShowWings(false);
        controller.Weapons.Current.EndSuperMode();
    }

    void ShowBlinkingWings()
    {
        wingBlinksShown++;
        ShowWings(true, isBlinking: true);
        if (wingBlinksShown < WingBlinkCount)
            controller.CallLater(HideBlinkingWings, WingBlinkSeconds);
    }

    void HideBlinkingWings()
    {
        ShowWings(false);
        controller.CallLater(ShowBlinkingWings, WingBlinkSeconds);
    }

    /// <summary>Does what the equipped wing is made for at the end of super mode. Some wings do nothing.</summary>
    void UseWingSkill()
    {
        switch (BattleEquipment.Wing)
        {
            case SuperWing.Carnival:
                RaisePowerByWing();
                break;
            case SuperWing.Infinity:
                FreezeEnemies();
                break;
            case SuperWing.Crossfire:
                BurnField();
                break;
            case SuperWing.FireAndIce:
                FreezeEnemies();
                BurnField();
                break;
            case SuperWing.Chrysalis:
            case SuperWing.Titan:
                Ship.Evolution.Start(forced: false);
                break;
            case SuperWing.Phantom:
                StartPhantomWings();
                break;
            case SuperWing.Shifter:
                DropNextShipPickup();
                break;
            case SuperWing.Bulwark:
                Ship.HawkShield.StartIfDown();
                break;
        }
    }

    void RaisePowerByWing()
    {
        controller.Power.Raise(BattleManager.Instance.Mode.IsLive ? 1 : 2);
    }

    void FreezeEnemies()
    {
        const float FreezeSeconds = 6;
        Ship.ShieldPulses.IceEffect?.Play();
        foreach (Enemy enemy in Battlefield.Enemies)
            enemy.Flight?.Freeze(FreezeSeconds);
    }

    void BurnField()
    {
        if (BurningFieldTemplate != null)
            Pools.Spawn(BurningFieldTemplate);
    }

    /// <summary>Raises the damage for a while, if the ship wears skin 3 or 5.</summary>
    void StartPhantomWings()
    {
        if (controller.GetCurrentShipSkin() is not (3 or 5))
            return;
        phantomWingsRoutine?.Stop();
        phantomWingsRoutine = controller.StartRoutine(RaiseDamageTemporarily());
    }

    IEnumerator RaiseDamageTemporarily()
    {
        controller.Damage.TeamFactor = 1.2f;
        Ship.ShowUpgradeFlash();
        yield return Wait.Seconds(30);
        controller.Damage.TeamFactor = 1;
    }

    /// <summary>Ends the higher damage early.</summary>
    internal void EndPhantomWings()
    {
        phantomWingsRoutine?.Stop();
        controller.Damage.TeamFactor = 1;
    }

    /// <summary>Drops the pickup that switches to the next ship.</summary>
    void DropNextShipPickup()
    {
        bool canChange = BattleManager.Instance.Mode.Ship.CanChange && !MatchRecords.IsRandomShipMatch();
        if (controller.CurrentShip == Ships.LastNormalShip || !canChange)
            return;
        // The next ship of a merged one is one of the two best normal ships.
        int nextShip = Ships.IsMerged(controller.CurrentShip)
            ? GameRandom.Range(Ships.LastNormalShip - 1, Ships.FirstMergedShip)
            : controller.CurrentShip + 1;
        Ship.ShieldPulses.IceEffect?.Play();
        Pools.Spawn<Pickup>("Bonus", Vector2.Zero).SetType(Pickup.GetTypeForShip(nextShip));
    }
}
