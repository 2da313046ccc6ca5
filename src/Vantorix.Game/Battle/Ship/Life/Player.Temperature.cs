/*
 * Turns heat and cold into a ship state in two stages. AddTempInFrame sums the changes of a frame,
 * then ApplyTemperature passes the limited sum to the temperature setter, which applies protection
 * and range. RefreshTemperatureState then derives the state, a freeze or a death from the number,
 * and EnterTemperatureState switches sound, particles and screen colour. UpdateTemperature sends
 * its drift through the same setter, so cooling down or warming up also changes the state.
 */
namespace Vantorix.Game;

/// <summary>
/// Fire and ice push the ship's temperature away from the neutral 50, and it drifts back. The ship dies at 100 and
/// freezes at 0.
/// </summary>
public partial class Player
{
    public const float TEMPERATURE_DEFAULT = 50;
    public const float TEMPERATURE_MAX = 100;
    public const float TEMPERATURE_BURNED = 70;
    public const float TEMPERATURE_CHILLED = 30;
    public const float TEMPERATURE_MIN = 0;
    /// <summary>
    /// Limits one ApplyTemperature call, so reaching 100 from neutral takes at least 10 of them.
    /// </summary>
    public const float TEMP_MAX_FRAME_DELTA = 5;
    public const float TEMP_FROZEN_DUR = 3;
    public const float TEMP_CHILLED_SPDMULT = 0.5f;
    public const float TEMP_CHILLED_SPDMULT_SHIELD = 0.75f;
    public const float TEMP_CHILLED_ATKSPDMULT = 1;
    public const float TEMP_BURNED_ATKSPDMULT = 0.5f;
    public const float TEMP_BURNED_ATKSPDMULT_SHIELD = 0.75f;
    public const float TEMP_BURNED_DMGMULT = 2;
    public const float TEMP_FROZEN_DUR_ENEMY = 10;
    public const float TEMP_CHILLED_DUR_ENEMY = 5;
    public const float TEMP_CHILLED_SPDMULT_ENEMY = 0.5f;
    public const float TEMP_BURNED_DUR_ENEMY = 5;
    public const float TEMP_BURNED_DMGTAKEN_ENEMY = 1.25f;

    /// <summary>A burning or chilled ship returns to neutral more slowly.</summary>
    const float ExtremeDecayFactor = 0.75f;

    public TemperatureState tempState;
    public float tempDecayPerSec = 1.5f;
    public float tempDecayMult = 1;
    public float tempCurFrameDelta;
    /// <summary>
    /// Seconds of freeze left; the drift towards neutral waits until this is 0 or less.
    /// </summary>
    public float curTempFrozenDur = -1;
    public ParticleSystem? psTempBurned;
    public ParticleSystem? psTempChilled;
    public ParticleSystem? psTempFrozen;

    float _temperature = TEMPERATURE_DEFAULT;

    public float temperature
    {
        get => _temperature;
        set
        {
            bool awayFromNeutral =
                (value > TEMPERATURE_DEFAULT && value > _temperature)
                || (value < TEMPERATURE_DEFAULT && value < _temperature);
            // Protection still lets the ship recover: at 80, a new value of 75 passes and 85 is
            // ignored. Crossing neutral, such as from 60 to 45, counts as moving away.
            if (IsProtected && awayFromNeutral)
                return;
            // An elemental shield holds the temperature still in both directions, drift included.
            if (!isElementalShieldOn)
                _temperature = Math.Clamp(value, ColdestTemperature, TEMPERATURE_MAX);
            RefreshTemperatureState();
        }
    }

    /// <summary>Sets the temperature regardless of shields and limits.</summary>
    internal void ForceTemperature(float value)
    {
        // Skips the setter's checks, but the refresh still acts on the value, so forcing 100 calls
        // Die.
        _temperature = value;
        RefreshTemperatureState();
    }

    /// <summary>Ship 9 cannot get colder than neutral while it is evolved.</summary>
    float ColdestTemperature =>
        playerCtrl.typeBull == ShipIndex.Ship9 && IsEvolving ? TEMPERATURE_DEFAULT : TEMPERATURE_MIN;

    void RefreshTemperatureState()
    {
        GameManager.Instance.hud?.SetTemperature(_temperature, -1);
        if (isDead)
            return;
        // The extremes come first because 100 also meets the burned limit and 0 the chilled one.
        if (_temperature >= TEMPERATURE_MAX)
            Die(false);
        else if (_temperature <= TEMPERATURE_MIN)
            TempSetFrozen();
        else if (_temperature >= TEMPERATURE_BURNED)
            EnterTemperatureState(TemperatureState.burned);
        else if (_temperature <= TEMPERATURE_CHILLED)
            EnterTemperatureState(TemperatureState.chilled);
        else
            EnterTemperatureState(TemperatureState.normal);
    }

    public void TempSetFrozen()
    {
        // Set before the state check, so a repeated freeze restarts the countdown even if the ship
        // is already frozen.
        curTempFrozenDur = TEMP_FROZEN_DUR;
        EnterTemperatureState(TemperatureState.frozen);
    }

    void EnterTemperatureState(TemperatureState state)
    {
        if (tempState == state)
            return;
        // Needs the old state, so it runs before tempState is overwritten. Thawing from frozen to
        // chilled gives no sound.
        string? sound = (tempState, state) switch
        {
            (_, TemperatureState.burned) => "fire",
            (TemperatureState.normal, TemperatureState.chilled) or (_, TemperatureState.frozen) => "frost",
            _ => null,
        };
        SoundManager.Instance.PlaySoundFx(sound, dupDelay: 1);
        tempState = state;
        PlayerController.Play(psTempBurned, state == TemperatureState.burned);
        PlayerController.Play(psTempChilled, state == TemperatureState.chilled);
        PlayerController.Play(psTempFrozen, state == TemperatureState.frozen);
        // Reads tempState, so it must follow the assignment.
        RefreshFrozenStatus();
        GameManager.Instance.hud?.SetScreenColorTemp(state);
    }

    /// <summary>
    /// Adds to this frame's temperature change. The sum is limited, so that many sources at once do not kill the ship
    /// instantly.
    /// </summary>
    public void AddTempInFrame(float delta)
    {
        float resistance = GameManager.Instance.mod_ThermalResist.total;
        // Resistance weakens only changes that lead further from neutral: at 60 with resistance
        // 0.2, +5 counts as 4, while -5 counts in full. At exactly 50 nothing is reduced.
        bool awayFromNeutral = delta > 0 ? _temperature > TEMPERATURE_DEFAULT : _temperature < TEMPERATURE_DEFAULT;
        tempCurFrameDelta += resistance > 0 && awayFromNeutral ? delta * (1 - resistance) : delta;
    }

    void ApplyTemperature()
    {
        if (tempCurFrameDelta == 0)
            return;
        // A sum of +12 becomes +5, and the rest is dropped, not carried over.
        float change = Math.Clamp(tempCurFrameDelta, -TEMP_MAX_FRAME_DELTA, TEMP_MAX_FRAME_DELTA);
        tempCurFrameDelta = 0;
        temperature += change;
    }

    void UpdateTemperature()
    {
        if (_temperature != TEMPERATURE_DEFAULT && curTempFrozenDur <= 0)
        {
            float step =
                Time.Delta * tempDecayMult * (1 + GameManager.Instance.mod_ThermalResist.total) * tempDecayPerSec;
            if (_temperature is <= TEMPERATURE_CHILLED or >= TEMPERATURE_BURNED)
                step *= ExtremeDecayFactor;
            // The clamp stops the drift exactly at 50: with 0.01 to go and a step of 0.03, it
            // moves only 0.01.
            temperature = _temperature + Math.Clamp(TEMPERATURE_DEFAULT - _temperature, -step, step);
        }
        if (curTempFrozenDur > 0)
            curTempFrozenDur -= Time.Delta;
    }

    /// <summary>Stops the skin's animations while the ship is frozen.</summary>
    public void RefreshFrozenStatus() =>
        playerCtrl.currentMGShipSkin?.SetSpeed(playerCtrl.isFrozen || tempState == TemperatureState.frozen ? 0 : 1);
}
