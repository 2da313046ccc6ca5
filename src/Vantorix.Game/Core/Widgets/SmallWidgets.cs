namespace Vantorix.Game;

/// <summary>Shows the current value of a control setting.</summary>
[AvailableForTemplates]
public class ControlSettingText : Component
{
    public WorldText? Label;

    /// <summary>Whether to show the steering mode instead of the ship's position.</summary>
    public bool IsSteeringMode;

    protected override void Start() => UpdateText();

    public void UpdateText()
    {
        if (Label == null)
            return;
        if (IsSteeringMode)
            Label.Value = Localize(GameSettings.ShouldMoveToPointer ? "setting_touch" : "setting_drag");
        else
            Label.Value = Localize(GameSettings.ShouldStayAbovePointer ? "setting_bottom" : "setting_center");
    }
}

/// <summary>A text that fades out after it was shown.</summary>
[AvailableForTemplates]
public class FadingText : Component
{
    const float FadePerFrame = 0.01f;

    protected override void Update()
    {
        if (Get<Text>() is { Color.A: > 0 } text)
            text.Color = Color.White.WithAlpha(Math.Max(0, text.Color.A - FadePerFrame));
    }
}

/// <summary>A button that opens an explanation.</summary>
public class ExplanationButton : Component
{
    public string TextKey = "";
    public string TitleKey = "explanation_title";
    public Alignment TextAnchor = Alignment.UpperCenter;
    public int FontSize = 25;
    public float LineSpacing = 1.7f;

    public void Show()
    {
        SoundManager.PlayClick();
        LocalizationManager texts = LocalizationManager.Instance;
        ConfirmPopup.Instance.Show(
            texts.GetText(TextKey),
            title: texts.GetText(TitleKey),
            align: TextAnchor,
            fontSize: FontSize,
            lineSpacing: LineSpacing
        );
    }
}

/// <summary>A toggle that reports its index along with its state.</summary>
[AvailableForTemplates]
public class NumberedToggle : Component
{
    public readonly Signal<(int Index, bool IsOn)> Changed = new();
    public int Index;
    public Toggle? Toggle;
    public Text? NameText;

    protected override void Start() => Toggle?.Changed.Add(isOn => Changed.Raise((Index, isOn)));

    public void ShowName(string toggleName)
    {
        if (NameText != null)
            NameText.Value = toggleName;
    }

    public void ShowState(bool isOn)
    {
        if (Toggle != null)
            Toggle.IsOn = isOn;
    }
}

/// <summary>Base class for tabs that change their look when selected.</summary>
[AvailableForTemplates]
public class SelectableTab : Component
{
    public virtual void OnSelected() { }
}

/// <summary>Grows slightly while the pointer is over it.</summary>
public class HoverGrowth : Component
{
    public float HoverScale = 1.08f;

    protected override void OnPointerEnter(PointerEvent e) => Transform.TweenScale(HoverScale, 0.1f).RunWhilePaused();

    protected override void OnPointerExit(PointerEvent e) => Transform.TweenScale(1, 0.1f).RunWhilePaused();
}

/// <summary>The scene's canvas, to which screens add objects that they create.</summary>
public class MainCanvas : Component
{
    public static MainCanvas? Instance;

    protected override void Wake() => Instance = this;
}
