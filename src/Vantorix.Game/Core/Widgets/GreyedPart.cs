namespace Vantorix.Game;

/// <summary>Removes the colour from a part of the screen.</summary>
[AvailableForTemplates]
public class GreyedPart : Component
{
    static readonly Color GreyTextColor = new(0.65f, 0.65f, 0.65f);

    readonly Dictionary<Text, Color> originalColors = [];

    /// <summary>From 0, the original colours, to 1, which is completely grey.</summary>
    public float GreyAmount;
    public bool ShouldIncludeChildren = true;
    public bool ShouldIncludeText;

    protected override void Start() => SetGreyAmount(GreyAmount);

    /// <summary>Sets how grey the part is. 0 restores the original colours.</summary>
    public void SetGreyAmount(float amount)
    {
        GreyAmount = amount;
        List<Image> images = ShouldIncludeChildren ? GameObject.GetAllInChildren<Image>() : GameObject.GetAll<Image>();
        foreach (Image image in images)
            image.Effects.Grey = amount;
        if (!ShouldIncludeText)
            return;
        foreach (Text text in GameObject.GetAllInChildren<Text>())
        {
            originalColors.TryAdd(text, text.Color);
            text.Color = amount > 0 ? GreyTextColor : originalColors[text];
        }
    }

    public float GetGreyAmount() => GreyAmount;
}
