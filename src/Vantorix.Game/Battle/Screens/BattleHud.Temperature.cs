using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Heat, cold and acid: two gauges below the ship that are only visible when needed, and a tint over the whole screen.
/// </summary>
public partial class BattleHud
{
    const float NeutralTemperature = 50;
    const float MinHotTemperature = 70;
    const float MaxColdTemperature = 30;
    const float GaugeAlpha = 0.9f;

    const float GaugeDistanceBelowShip = 0.9f;
    const float MinGaugeY = -6.1f;

    // How far the gauges reach to both sides of their centre, in pixels. Their number and their sign are on the right.
    const float GaugeLeftExtent = 70;
    const float GaugeRightExtent = 145;

    public Transform? Gauges;
    public ControlGroup? TemperatureGauge;
    public ControlGroup? AcidGauge;
    public Text? TemperatureText;
    public Image? TemperatureFill;

    /// <summary>The cap of the gauge, which has the colour of its fill.</summary>
    public Image? TemperatureFillEnd;
    public Image? AcidFill;
    public Image? ScreenTint;

    /// <summary>Tells the player to shake the acid off, by moving the ship from side to side.</summary>
    public GameObject? AcidShakeHint;

    public Color NeutralGaugeColor = new(0.5f, 0.5f, 0.5f, 1);
    public Color HotGaugeColor = new(1, 0, 0, 1);
    public Color ColdGaugeColor = new(0, 0, 1, 1);
    public Color NeutralTint = new(0, 0, 0, 0);
    public Color BurnedTint;
    public Color ChilledTint;
    public Color FrozenTint;

    /// <summary>The state in whose colour the screen is tinted.</summary>
    TemperatureState tintedState = TemperatureState.Normal;

    float temperature = NeutralTemperature;
    float acidAmount;

    /// <summary>Whether one of the two has changed in this frame, so that the gauges have to be updated.</summary>
    bool hasNewGaugeValue;
    Tween? temperatureGaugeFade;
    Tween? acidGaugeFade;
    Tween? tintChange;

    /// <summary>Sets the ship's temperature, 0 to 100. It is shown at the end of the frame.</summary>
    public void SetTemperature(float value)
    {
        temperature = value;
        hasNewGaugeValue = true;
    }

    /// <summary>Sets how much of the ship is covered with acid, 0 to 1. It is shown at the end of the frame.</summary>
    public void SetAcid(float amount)
    {
        acidAmount = amount;
        hasNewGaugeValue = true;
    }

    void ShowTemperatureAndAcid()
    {
        hasNewGaugeValue = false;
        ShowAcid();
        ShowTemperature();
    }

    void ShowAcid()
    {
        bool isShown = acidAmount > 0;
        if (AcidFill != null)
            AcidFill.Fill = acidAmount;
        SetGaugeShown(AcidGauge, ref acidGaugeFade, isShown);
        if (AcidShakeHint != null && AcidShakeHint.IsActiveSelf != isShown)
            AcidShakeHint.SetActive(isShown);
    }

    void ShowTemperature()
    {
        SetGaugeShown(TemperatureGauge, ref temperatureGaugeFade, temperature != NeutralTemperature);
        if (TemperatureText != null)
            TemperatureText.Value = temperature.ToString("F0", CultureInfo.InvariantCulture) + "°";
        Color color = temperature switch
        {
            >= MinHotTemperature => HotGaugeColor,
            <= MaxColdTemperature => ColdGaugeColor,
            _ => NeutralGaugeColor,
        };
        if (TemperatureFill != null)
        {
            TemperatureFill.Fill = temperature / 100;
            TemperatureFill.Color = color;
        }
        if (TemperatureFillEnd != null)
            TemperatureFillEnd.Color = color;
    }

    /// <summary>Keeps the gauges below the ship, but inside the screen.</summary>
    void MoveGauges()
    {
        if (Gauges == null || !PlayerController.HasInstance)
            return;
        Vector2 ship = PlayerController.Instance.Transform.Position;
        Vector2 belowShip = new(ship.X, Math.Max(MinGaugeY, ship.Y - GaugeDistanceBelowShip));
        Vector2 place = Camera.Main.ToView(belowShip);
        const float ViewWidth = 2 * Camera.ViewHalfWidth * Camera.PixelsPerUnit;
        place.X = Math.Clamp(place.X, GaugeLeftExtent, ViewWidth - GaugeRightExtent);
        Gauges.Position = Canvas.ToWorld(Gauges, place);
    }

    /// <summary>Shows a gauge at once, or hides it after a moment.</summary>
    static void SetGaugeShown(ControlGroup? gauge, ref Tween? fade, bool isShown)
    {
        if (gauge == null)
            return;
        if (isShown)
        {
            fade?.Stop();
            gauge.Alpha = GaugeAlpha;
        }
        else if (gauge.Alpha > 0 && fade is not { IsActive: true })
        {
            fade = gauge.TweenAlpha(0, 0.3f).Delay(1);
        }
    }

    /// <summary>Tints the whole screen in the colour of the ship's state.</summary>
    public void TintScreen(TemperatureState state)
    {
        if (state == tintedState)
            return;
        tintedState = state;
        if (ScreenTint == null)
            return;
        Color color = state switch
        {
            TemperatureState.Burned => BurnedTint,
            TemperatureState.Chilled => ChilledTint,
            TemperatureState.Frozen => FrozenTint,
            _ => NeutralTint,
        };
        tintChange?.Stop();
        tintChange = ScreenTint.TweenColor(color, 0.4f).Ease(Ease.Linear);
    }
}
