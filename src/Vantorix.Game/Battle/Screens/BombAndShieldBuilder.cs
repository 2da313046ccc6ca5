/*
 * Assembles the objects that BombAndShield switches on and off in a battle. Build creates the
 * component on an object of its own and hangs the shield on the ship, with two bubbles and a time
 * label below it. The shield and both bubbles start inactive: ActivateShield later shows the
 * shield, and ShowChosenShield picks the bubble that fits the ship's shield type.
 */
namespace Vantorix.Game;

/// <summary>Builds the bomb and the shield of a battle, with the effects around the ship.</summary>
static class BombAndShieldBuilder
{
    public static void Build(GameObject ship)
    {
        BombAndShield items = new GameObject("Items").Add<BombAndShield>();
        GameObject shield = TemplateParts.AddChild(ship, "ItemShield", active: false);
        items.Shield = shield;
        items.BasicShield = AddBubble(shield, "Basic", "effects/shield", "#6FD2FF");
        items.ElementalShield = AddBubble(shield, "Elemental", "effects/shield-hex", "#FFFFFF");
        // The fire and ice effects belong to the elemental bubble, so the basic look does not show
        // them.
        ElementalShieldEffect element = items.ElementalShield.Add<ElementalShieldEffect>();
        element.FireEffect = ShipLooks.AddEffect(items.ElementalShield, "Fire", "Ship/Burned", Vector2.Zero);
        element.IceEffect = ShipLooks.AddEffect(items.ElementalShield, "Ice", "Ship/Chilled", Vector2.Zero);
        items.ShieldTimeLabel = AddTimeLabel(shield);
    }

    static GameObject AddBubble(GameObject shield, string name, string sprite, string color)
    {
        GameObject bubble = TemplateParts.AddChild(shield, name, active: false);
        GameObject picture = TemplateParts.AddChild(bubble, "Picture");
        SpriteRenderer light = TemplateParts.AddLight(picture, sprite, color, 6, "Player");
        // Scales the picture to a width of 1.9 whatever the size of its sprite: a width of 3.8
        // gives a scale of 0.5. A missing sprite counts as 1 wide, and the minimum of 0.1 prevents
        // a division by zero.
        picture.Transform.LocalScale = new Vector2(1.9f / Math.Max(0.1f, light.Sprite?.Size.X ?? 1));
        // Turns the picture, not the bubble or the shield, so the time label stays upright.
        picture.Add<Rotator>().Speed = 30;
        return bubble;
    }

    /// <summary>Adds the remaining time, below that of the ship's own shield.</summary>
    static ShieldCountdown AddTimeLabel(GameObject shield)
    {
        // A child of the shield and not of a bubble, so the label appears with either look and
        // disappears when the shield ends.
        GameObject root = TemplateParts.AddChild(shield, "Time", new Vector2(0, -1.5f));
        Canvas canvas = root.Add<Canvas>();
        canvas.IsInWorld = true;
        canvas.SortingLayer = "Player";
        GameObject textObject = TemplateParts.AddChild(root, "Text");
        textObject.Add<UIRect>().SizeDelta = new Vector2(160, 40);
        Text text = textObject.Add<Text>();
        text.FontSize = 24;
        text.FontWeight = FontWeight.Bold;
        text.Color = Color.FromHex("#BFEFFF");
        text.Outline = Color.FromHex("#0A2A50");
        ShieldCountdown label = root.Add<ShieldCountdown>();
        label.PercentText = text;
        return label;
    }
}
