namespace Vantorix.Game;

/// <summary>Shows the current value of a control setting.</summary>
[Unused]
public class UpdateTextValue : Component
{
    public TextMesh? mesh;

    /// <summary>Whether to show the steering mode instead of the ship's position.</summary>
    public bool isDrag;

    protected override void Start() => UpdateText();

    public void UpdateText()
    {
        if (mesh == null)
            return;
        if (isDrag)
            mesh.Value = Localize(ItemManager.isDrag ? "setting_touch" : "setting_drag");
        else
            mesh.Value = Localize(ItemManager.isBottom ? "setting_bottom" : "setting_center");
    }
}

/// <summary>A text that fades out after it was shown.</summary>
[Unused]
public class FadeText : Component
{
    const float FadePerFrame = 0.01f;

    protected override void Update()
    {
        if (Get<Text>() is { Color.A: > 0 } text)
            text.Color = Color.White.WithAlpha(Math.Max(0, text.Color.A - FadePerFrame));
    }
}

/// <summary>A button that opens an explanation.</summary>
public class MGShowDetails : Component
{
    public string key = "";
    public string title = "txt_title_detail";
    public TextAnchor textAnchor = TextAnchor.UpperCenter;
    public int fontSize = 25;
    public float lineSpacing = 1.7f;

    public void Show()
    {
        SoundManager.PlayClick();
        LocalizationManager texts = LocalizationManager.Instance;
        DialogConfirm.Instance.Show(
            texts.GetLocalizedValue(key),
            null,
            null,
            texts.GetLocalizedValue(title),
            textAnchor,
            fontSize,
            lineSpacing
        );
    }
}

/// <summary>A toggle that reports its index along with its state.</summary>
[Unused]
public class UIToggle : Component
{
    public readonly Signal<(int Id, bool On)> _OnValueChange = new();
    public int indexID;
    public Toggle? toggle;
    public Text? toggleName;

    protected override void Start() => toggle?.OnChanged.Add(on => _OnValueChange.Raise((indexID, on)));

    public void SetData(string toggleName)
    {
        if (this.toggleName != null)
            this.toggleName.Value = toggleName;
    }

    public void SetData(bool value)
    {
        if (toggle != null)
            toggle.IsOn = value;
    }
}

/// <summary>Base class for tabs that change their look when selected.</summary>
[Unused]
public class UITab : Component
{
    public virtual void OnActive() { }
}

/// <summary>Grows slightly while the pointer is over it.</summary>
public class UIButtonLayout : Component
{
    public float saleRate = 1.08f;

    protected override void OnPointerEnter(PointerEvent e) => Transform.TweenScale(saleRate, 0.1f).Unscaled();

    protected override void OnPointerExit(PointerEvent e) => Transform.TweenScale(1, 0.1f).Unscaled();
}

/// <summary>The scene's canvas, to which screens add objects that they create.</summary>
public class MainCanvas : Component
{
    public static MainCanvas? instance;

    protected override void Wake() => instance = this;
}
