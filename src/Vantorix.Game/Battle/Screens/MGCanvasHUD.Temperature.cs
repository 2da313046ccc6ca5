/*
 * Collects heat and goo values during a frame and draws them once at its end. SetTemperature only
 * stores values and sets a flag; EndOfFrame sees the flag and calls ShowTemperature, which fills,
 * colours, shows or hides the gauges. MoveGauges runs on each Update to keep them under the ship.
 * The screen tint is separate: SetScreenColorTemp changes it by state, not by the temperature
 * number.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Heat, cold and goo: two gauges below the ship that are only visible when needed, and a tint over the whole screen.
/// </summary>
public partial class MGCanvasHUD
{
    const float Neutral = 50;
    const float Hot = 70;
    const float Cold = 30;
    const float GaugeAlpha = 0.9f;

    const float BelowShip = 0.9f;
    const float MinGaugeY = -6.1f;

    public Transform? gauges;
    public CanvasGroup? cgTemperature;
    public CanvasGroup? cgGoo;
    public Text? txtTemperature;
    public Image? imgTemperatureFill;
    public Image? imgTemperatureFillEnd;
    public Image? imgGoo;
    public Image? imgScreenColor;
    public GameObject? gooShakeHint;

    public Color colorTempNorm = new(0.5f, 0.5f, 0.5f, 1);
    public Color colorTempBurn = new(1, 0, 0, 1);
    public Color colorTempCold = new(0, 0, 1, 1);
    public Color screenColorNormal = new(0, 0, 0, 0);
    public Color screenColorBurned;
    public Color screenColorChilled;
    public Color screenColorFrozen;

    public TemperatureState curTempState = TemperatureState.normal;
    public float gooAmount;

    float _tempInFrame = Neutral;
    float _gooInFrame;
    bool needUpdateTemp;
    Tween? twnFadeTemp;
    Tween? twnFadeGoo;
    Tween? twnScreenColor;

    /// <summary>
    /// Sets the gauges; a negative value leaves its gauge unchanged. The display is updated once, at the end of the
    /// frame.
    /// </summary>
    public void SetTemperature(float temperature, float goo)
    {
        // Zero is a real value here, and when several calls come in one frame, the last one
        // counts.
        if (temperature >= 0)
            _tempInFrame = temperature;
        if (goo >= 0)
            _gooInFrame = goo;
        needUpdateTemp = true;
    }

    void ShowTemperature()
    {
        needUpdateTemp = false;
        gooAmount = _gooInFrame;
        if (imgGoo != null)
            imgGoo.Fill = gooAmount;
        ShowGauge(cgGoo, ref twnFadeGoo, gooAmount > 0);
        if (gooShakeHint != null && gooShakeHint.ActiveSelf != gooAmount > 0)
            gooShakeHint.SetActive(gooAmount > 0);
        // Any departure from exactly 50 shows the gauge, even while its colour is still the normal
        // one.
        ShowGauge(cgTemperature, ref twnFadeTemp, _tempInFrame != Neutral);
        if (txtTemperature != null)
            txtTemperature.Value = _tempInFrame.ToString("F0", CultureInfo.InvariantCulture) + "º";
        // Both limits are inclusive: 70 is already hot and 30 already cold. At 69.9 the colour is
        // still normal, although the text rounds to 70.
        Color color = _tempInFrame switch
        {
            >= Hot => colorTempBurn,
            <= Cold => colorTempCold,
            _ => colorTempNorm,
        };
        if (imgTemperatureFill != null)
        {
            imgTemperatureFill.Fill = _tempInFrame / 100;
            imgTemperatureFill.Color = color;
        }
        if (imgTemperatureFillEnd != null)
            imgTemperatureFillEnd.Color = color;
    }

    void MoveGauges()
    {
        if (gauges == null || !PlayerController.instanceExists)
            return;
        Vector2 ship = PlayerController.Instance.Transform.Position;
        // With the ship at y = -5.5 the gauges would be at -6.4, so they stop at -6.1.
        Vector2 belowShip = new(ship.X, Math.Max(MinGaugeY, ship.Y - BelowShip));
        gauges.Position = Canvas.ToWorld(gauges, Camera.Main.ToView(belowShip));
    }

    /// <summary>
    /// Showing cancels a fade that has been started. Hiding waits a second, then fades for 0.3
    /// seconds. While that tween is active, further calls leave it alone; otherwise each update
    /// would add another tween, and a later showing could only cancel the last.
    /// </summary>
    static void ShowGauge(CanvasGroup? gauge, ref Tween? fade, bool isShown)
    {
        if (gauge == null)
            return;
        if (isShown)
        {
            fade?.Kill();
            if (gauge.Alpha != 1)
                gauge.Alpha = GaugeAlpha;
        }
        else if (gauge.Alpha > 0 && fade is not { IsActive: true })
        {
            fade = gauge.TweenAlpha(0, 0.3f).Delay(1);
        }
    }

    /// <summary>
    /// A repeated state is ignored, so the tint does not restart. The state is stored even when
    /// there is no image to colour.
    /// </summary>
    public void SetScreenColorTemp(TemperatureState state)
    {
        if (state == curTempState)
            return;
        curTempState = state;
        if (imgScreenColor == null)
            return;
        Color color = state switch
        {
            TemperatureState.burned => screenColorBurned,
            TemperatureState.chilled => screenColorChilled,
            TemperatureState.frozen => screenColorFrozen,
            _ => screenColorNormal,
        };
        twnScreenColor?.Kill();
        twnScreenColor = imgScreenColor.TweenColor(color, 0.4f).Ease(Ease.Linear);
    }
}
