namespace Vantorix.Game;

/// <summary>
/// The temperature of the ship, 0 to 100. Fire and ice change it, and it drifts back to the neutral 50. A hot ship
/// burns, and a cold one is chilled, which makes it weaker. It freezes at 0 and dies at 100.
/// </summary>
public partial class PlayerShip
{
    public const float NeutralTemperature = 50;
    public const float MaxTemperature = 100;
    public const float MinBurnedTemperature = 70;
    public const float MaxChilledTemperature = 30;
    public const float MinTemperature = 0;
    public const float MaxTemperatureChangePerFrame = 5;
    public const float FrozenSeconds = 3;

    // What heat and cold do to the ship, and what they do to it while it has a shield.
    public const float ChilledSteeringFactor = 0.5f;
    public const float ShieldedChilledSteeringFactor = 0.75f;
    public const float BurnedFireRateFactor = 0.5f;
    public const float ShieldedBurnedFireRateFactor = 0.75f;
    public const float BurnedDamageFactor = 2;

    // What burning and chilling bullets do to enemies.
    public const float EnemyChilledSeconds = 5;
    public const float EnemyChilledSpeedFactor = 0.5f;
    public const float EnemyBurnedSeconds = 5;
    public const float EnemyBurnedDamageFactor = 1.25f;

    /// <summary>A burning or chilled ship returns to neutral more slowly.</summary>
    const float ExtremeTemperatureDecayFactor = 0.75f;

    public TemperatureState TemperatureState;
    public float TemperatureDecayPerSecond = 1.5f;

    /// <summary>Sum of all changes in this frame. They are applied together at its end.</summary>
    public float PendingTemperatureChange;
    public float FrozenSecondsLeft = -1;
    public ParticleSystem? BurnedEffect;
    public ParticleSystem? ChilledEffect;
    public ParticleSystem? FrozenEffect;

    float temperature = NeutralTemperature;

    public float Temperature
    {
        get => temperature;
        set
        {
            bool awayFromNeutral =
                (value > NeutralTemperature && value > temperature)
                || (value < NeutralTemperature && value < temperature);
            if (IsProtected && awayFromNeutral)
                return;
            if (!IsElementalShieldOn)
                temperature = Math.Clamp(value, ColdestTemperature, MaxTemperature);
            RefreshTemperatureState();
        }
    }

    /// <summary>Sets the temperature regardless of shields and limits.</summary>
    internal void ForceTemperature(float value)
    {
        temperature = value;
        RefreshTemperatureState();
    }

    /// <summary>Ship 9 cannot get colder than neutral while it is evolved.</summary>
    float ColdestTemperature =>
        Controller.CurrentShipIndex == ShipIndex.Ship9 && IsEvolved ? NeutralTemperature : MinTemperature;

    void RefreshTemperatureState()
    {
        BattleManager.Instance.Hud?.SetTemperature(temperature);
        if (IsDead)
            return;
        if (temperature >= MaxTemperature)
            Die(forced: false);
        else if (temperature <= MinTemperature)
            Freeze();
        else if (temperature >= MinBurnedTemperature)
            EnterTemperatureState(TemperatureState.Burned);
        else if (temperature <= MaxChilledTemperature)
            EnterTemperatureState(TemperatureState.Chilled);
        else
            EnterTemperatureState(TemperatureState.Normal);
    }

    public void Freeze()
    {
        FrozenSecondsLeft = FrozenSeconds;
        EnterTemperatureState(TemperatureState.Frozen);
    }

    void EnterTemperatureState(TemperatureState state)
    {
        if (TemperatureState == state)
            return;
        bool wasNormal = TemperatureState == TemperatureState.Normal;
        string? sound = state switch
        {
            TemperatureState.Burned => "fire",
            TemperatureState.Frozen => "frost",
            // A frozen ship that thaws also becomes chilled, but silently.
            TemperatureState.Chilled when wasNormal => "frost",
            _ => null,
        };
        SoundManager.Instance.PlayEffect(sound, minGap: 1);
        TemperatureState = state;
        PlayerController.SetEffectPlaying(BurnedEffect, state == TemperatureState.Burned);
        PlayerController.SetEffectPlaying(ChilledEffect, state == TemperatureState.Chilled);
        PlayerController.SetEffectPlaying(FrozenEffect, state == TemperatureState.Frozen);
        StopAnimationsWhileFrozen();
        BattleManager.Instance.Hud?.TintScreen(state);
    }

    /// <summary>
    /// Adds to this frame's temperature change. The sum is limited, so that many sources at once do not kill the ship
    /// instantly.
    /// </summary>
    public void AddTemperature(float change)
    {
        float resistance = BattleManager.Instance.ThermalResistance.Total;
        bool awayFromNeutral = change > 0 ? temperature > NeutralTemperature : temperature < NeutralTemperature;
        if (resistance > 0 && awayFromNeutral)
            change *= 1 - resistance;
        PendingTemperatureChange += change;
    }

    void ApplyPendingTemperature()
    {
        if (PendingTemperatureChange == 0)
            return;
        float change = Math.Clamp(
            PendingTemperatureChange,
            -MaxTemperatureChangePerFrame,
            MaxTemperatureChangePerFrame
        );
        PendingTemperatureChange = 0;
        Temperature += change;
    }

    void ReturnTemperatureToNeutral()
    {
        if (temperature != NeutralTemperature && FrozenSecondsLeft <= 0)
        {
            float step = Time.Delta * (1 + BattleManager.Instance.ThermalResistance.Total) * TemperatureDecayPerSecond;
            if (temperature is <= MaxChilledTemperature or >= MinBurnedTemperature)
                step *= ExtremeTemperatureDecayFactor;
            Temperature = temperature + Math.Clamp(NeutralTemperature - temperature, -step, step);
        }
        if (FrozenSecondsLeft > 0)
            FrozenSecondsLeft -= Time.Delta;
    }

    /// <summary>Stops the skin's animations if the ship or its weapon is frozen, and resumes them otherwise.</summary>
    public void StopAnimationsWhileFrozen()
    {
        bool isFrozen = Controller.IsWeaponFrozen || TemperatureState == TemperatureState.Frozen;
        Controller.CurrentSkin?.SetAnimationSpeed(isFrozen ? 0 : 1);
    }
}
