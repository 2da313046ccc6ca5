using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Super mode: all weapons fire at their highest level for some seconds, and for two more while the wings blink. The
/// equipped super wing decides what happens at its end.
/// </summary>
public sealed class SuperMode(PlayerController controller)
{
    /// <summary>Template of the fire that covers the whole field.</summary>
    public const string BurningFieldTemplate = "BurningField";

    /// <summary>The last seconds of super mode, in which the wings blink as a warning.</summary>
    const float ClosingSeconds = 2;
    const float DefaultSeconds = 8;
    const float WingBlinkSeconds = 0.3f;
    const int WingBlinkCount = 4;

    const float DamageBoostFactor = 1.2f;
    const float DamageBoostSeconds = 30;

    public bool IsActive;

    /// <summary>Seconds since super mode began.</summary>
    public float SecondsActive;

    /// <summary>Duration without the player's bonuses and without <see cref="ClosingSeconds"/>.</summary>
    float baseSeconds = DefaultSeconds;

    /// <summary>Duration with the player's bonuses, but without <see cref="ClosingSeconds"/>.</summary>
    public float SecondsBeforeClosing;

    /// <summary>Whether the wings have blinked in this battle. They only do so in the first super mode.</summary>
    bool haveWingsBlinked;

    /// <summary>How often the blinking wings have been shown.</summary>
    int wingBlinksShown;

    /// <summary>Damage factor of the super wing during super mode.</summary>
    public float WingDamageFactor;

    public GameObject? Wings;
    public ParticleSystem? Effect;

    Routine? damageBoostRoutine;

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
        float previousSecondsLeft = SecondsBeforeClosing - SecondsActive;
        UpdateSecondsBeforeClosing();
        SuperWingReporter.ReportToMatch();
        IsActive = true;
        // If super mode was already running, it must not end earlier than before.
        SecondsActive = wasActive ? Math.Min(secondsPassed, SecondsBeforeClosing - previousSecondsLeft) : secondsPassed;
        SoundManager.Instance.PlayEffect("super-power");
        ShowWings(true);
        controller.Weapons.Current.ResizeLasers();
        if (BattleEquipment.Wing == SuperWing.Hawk)
            Ship.HawkShield.StartIfDown();
        else if (
            BattleEquipment.Wing == SuperWing.Golden
            && controller.CurrentShip <= GoldenShipWorkshop.ShipsWithParts
        )
            BattleScreen.Instance?.GoldenForm.ActivateOnce();
        PowerDisplay.Refresh();
        BattleExpertItems.Report(ExpertItemConditionId.OnSuper, forced: false, enemy: null);
    }

    /// <summary>Shows or hides the wings, together with the effects of super mode.</summary>
    void ShowWings(bool isOn)
    {
        // Wings that are visible already beat from the start again.
        Wings?.SetActive(false);
        Wings?.SetActive(isOn);
        BattleEffects.SetPlaying(Effect, isOn);
        const float UntilHidden = -1;
        if (isOn)
            ScreenEffects.Show(ScreenEffect.Super, UntilHidden);
        else
            ScreenEffects.Hide(ScreenEffect.Super);
    }

    internal void UpdateSecondsBeforeClosing()
    {
        SecondsBeforeClosing =
            baseSeconds
            + Talent.Of(TalentId.SuperTime).Bonus
            + PilotManager.Instance.SkillBonuses[(int)PilotSkill.SuperTime]
            + PlayerHangar.SuperSecondsPerWingStar * PlayerHangar.GetWingStars(BattleEquipment.Wing);
        if (BattleManager.Instance.Squad.TryExtendSuperMode())
            SecondsBeforeClosing *= 1.5f;
    }

    /// <summary>Ends super mode when its time is up.</summary>
    internal void Update()
    {
        if (!IsActive)
            return;
        SecondsActive += Time.Delta;
        if (SecondsActive >= SecondsBeforeClosing && !haveWingsBlinked)
        {
            haveWingsBlinked = true;
            ShowBlinkingWings();
        }
        if (SecondsActive > SecondsBeforeClosing + ClosingSeconds)
            End();
    }

    void End()
    {
        UseWingSkill();
        IsActive = false;
        SoundManager.Instance.PlayEffect("transform-end", 0.6f);
        controller.Weapons.Current.ResizeLasers();
        PowerDisplay.Refresh();
        SecondsActive = 0;
        ShowWings(false);
        controller.Weapons.Current.EndSuperMode();
    }

    void ShowBlinkingWings()
    {
        wingBlinksShown++;
        ShowWings(true);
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
                StartDamageBoost();
                break;
            case SuperWing.Shifter:
                DropNextShipPickup();
                break;
            case SuperWing.Bulwark:
                Ship.HawkShield.StartIfDown();
                break;
        }
    }

    void RaisePowerByWing() => controller.Power.Raise(BattleManager.Instance.Mode.IsLive ? 1 : 2);

    void FreezeEnemies()
    {
        const float FreezeSeconds = 6;
        Ship.ShieldPulses.IceEffect?.Play();
        foreach (Enemy enemy in Battlefield.Enemies)
            enemy.Flight?.Freeze(FreezeSeconds);
    }

    static void BurnField() => Pools.Spawn(BurningFieldTemplate);

    /// <summary>Raises the damage for a while, if the ship wears skin 3 or 5.</summary>
    void StartDamageBoost()
    {
        if (controller.GetCurrentShipSkin() is not (3 or 5))
            return;
        damageBoostRoutine?.Stop();
        damageBoostRoutine = controller.StartRoutine(BoostDamage());
    }

    IEnumerator BoostDamage()
    {
        controller.Damage.TeamFactor = DamageBoostFactor;
        Ship.ShowUpgradeFlash();
        yield return Wait.Seconds(DamageBoostSeconds);
        controller.Damage.TeamFactor = 1;
    }

    /// <summary>Ends the higher damage when the ship is lost.</summary>
    internal void EndDamageBoost()
    {
        damageBoostRoutine?.Stop();
        controller.Damage.TeamFactor = 1;
    }

    /// <summary>Drops the pickup that switches to the next ship.</summary>
    void DropNextShipPickup()
    {
        bool canChange = BattleManager.Instance.Mode.ShipRules.CanChange && !MatchRecords.IsRandomShipMatch();
        if (controller.CurrentShip == Ships.LastNormalShip || !canChange)
            return;
        // The next ship of a merged one is one of the two best normal ships.
        int nextShip = Ships.IsMerged(controller.CurrentShip)
            ? GameRandom.Range(Ships.LastNormalShip - 1, Ships.FirstMergedShip)
            : controller.CurrentShip + 1;
        Ship.ShieldPulses.IceEffect?.Play();
        Pools.Spawn<Pickup>("Pickup", Vector2.Zero).SetType(Pickup.GetTypeForShip(nextShip));
    }
}
