namespace Vantorix.Game;

/// <summary>
/// The temperature of the ship, 0 to 100. Fire and ice change it, and it drifts back to the neutral 50. A hot ship
/// burns, and a cold one is chilled, which makes it weaker. It freezes at 0 and dies at 100.
/// </summary>
public sealed class ShipTemperature(PlayerShip ship)
{
    public const float Neutral = 50;
    public const float MinBurned = 70;
    public const float MaxChilled = 30;
    public const float Lowest = 0;

    const float Highest = 100;
    const float MaxChangePerFrame = 5;
    const float FrozenSeconds = 3;
    const float DecayPerSecond = 1.5f;

    /// <summary>A burning or chilled ship returns to neutral more slowly.</summary>
    const float ExtremeDecayFactor = 0.75f;

    // A chilled ship is slower to steer, and a burning one fires less often. Both effects are weaker if the player has
    // brought the shield of that element into the battle.
    public const float ChilledSteeringFactor = 0.5f;
    public const float ShieldedChilledSteeringFactor = 0.75f;
    public const float BurnedFireRateFactor = 0.5f;
    public const float ShieldedBurnedFireRateFactor = 0.75f;

    public ParticleSystem? BurnedEffect;
    public ParticleSystem? ChilledEffect;
    public ParticleSystem? FrozenEffect;

    float current = Neutral;
    float frozenSecondsLeft;

    /// <summary>Sum of all changes in this frame. They are applied together at its end.</summary>
    float pendingChange;

    public TemperatureState State { get; private set; }

    /// <summary>
    /// A protected ship can only get closer to neutral. While an elemental shield is on, setting this has no effect,
    /// because the ship keeps the temperature of the element.
    /// </summary>
    public float Value
    {
        get => current;
        set
        {
            bool awayFromNeutral = (value > Neutral && value > current) || (value < Neutral && value < current);
            if (ship.Protection.IsActive && awayFromNeutral)
                return;
            if (!ElementalShieldEffect.IsShieldOn)
                current = Math.Clamp(value, LowestForShip, Highest);
            RefreshState();
        }
    }

    float LowestForShip => ship.Controller.Weapons.Current.IsImmuneToCold ? Neutral : Lowest;

    /// <summary>Sets the temperature regardless of shields and limits.</summary>
    internal void Force(float value)
    {
        current = value;
        RefreshState();
    }

    /// <summary>
    /// Adds to this frame's change. The sum is limited, so that many sources at once do not kill the ship instantly.
    /// </summary>
    public void Add(float change)
    {
        float resistance = BattleManager.Instance.Stats.ThermalResistance.Total;
        bool awayFromNeutral = change > 0 ? current > Neutral : current < Neutral;
        if (resistance > 0 && awayFromNeutral)
            change *= 1 - resistance;
        pendingChange += change;
    }

    internal void ApplyPendingChange()
    {
        if (pendingChange == 0)
            return;
        float change = Math.Clamp(pendingChange, -MaxChangePerFrame, MaxChangePerFrame);
        pendingChange = 0;
        Value += change;
    }

    internal void DriftToNeutral()
    {
        if (current != Neutral && frozenSecondsLeft <= 0)
        {
            float step = Time.Delta * (1 + BattleManager.Instance.Stats.ThermalResistance.Total) * DecayPerSecond;
            if (current is <= MaxChilled or >= MinBurned)
                step *= ExtremeDecayFactor;
            Value = current + Math.Clamp(Neutral - current, -step, step);
        }
        if (frozenSecondsLeft > 0)
            frozenSecondsLeft -= Time.Delta;
    }

    void RefreshState()
    {
        BattleManager.Instance.Hud?.SetTemperature(current);
        if (ship.IsDead)
            return;
        if (current >= Highest)
        {
            ship.Die(forced: false);
            return;
        }
        if (current <= Lowest)
            frozenSecondsLeft = FrozenSeconds;
        EnterState(
            current switch
            {
                <= Lowest => TemperatureState.Frozen,
                >= MinBurned => TemperatureState.Burned,
                <= MaxChilled => TemperatureState.Chilled,
                _ => TemperatureState.Normal,
            }
        );
    }

    void EnterState(TemperatureState state)
    {
        if (State == state)
            return;
        bool wasNormal = State == TemperatureState.Normal;
        string? sound = state switch
        {
            TemperatureState.Burned => "fire",
            TemperatureState.Frozen => "frost",
            // A frozen ship that thaws also becomes chilled, but silently.
            TemperatureState.Chilled when wasNormal => "frost",
            _ => null,
        };
        SoundManager.Instance.PlayEffect(sound, minGap: 1);
        State = state;
        BattleEffects.SetPlaying(BurnedEffect, state == TemperatureState.Burned);
        BattleEffects.SetPlaying(ChilledEffect, state == TemperatureState.Chilled);
        BattleEffects.SetPlaying(FrozenEffect, state == TemperatureState.Frozen);
        BattleManager.Instance.Hud?.TintScreen(state);
    }
}
