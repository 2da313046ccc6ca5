namespace Vantorix.Game;

/// <summary>Removes the colour from a part of the screen.</summary>
[Unused]
public class LVGrayscaleUI : Component
{
    static readonly Color GreyTextColor = new(0.65f, 0.65f, 0.65f);

    readonly Dictionary<Text, Color> own = [];

    public float _Amount;
    public bool haveChild = true;
    public bool haveText;

    protected override void Start() => SetValue(_Amount);

    /// <summary>Sets how grey the part is. 0 restores the original colours.</summary>
    public void SetValue(float newVal)
    {
        _Amount = newVal;
        foreach (Image image in haveChild ? GameObject.GetAllInChildren<Image>() : GameObject.GetAll<Image>())
            image.Effects.Grey = newVal;
        if (!haveText)
            return;
        foreach (Text text in GameObject.GetAllInChildren<Text>())
        {
            own.TryAdd(text, text.Color);
            text.Color = newVal > 0 ? GreyTextColor : own[text];
        }
    }

    public float GetValue() => _Amount;
}
