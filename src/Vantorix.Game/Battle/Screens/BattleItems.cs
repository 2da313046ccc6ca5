/*
 * Assembles the shield's objects under the ship from code and hands references to them to one
 * ItemInGamePlay, which sits on an object of its own. The shield root and both bubbles start
 * inactive, so building them shows nothing until other code activates the root and a bubble. The
 * countdown label hangs from the root rather than from a bubble, so it serves both kinds.
 */
namespace Vantorix.Game;

/// <summary>Builds the bomb and the shield of a battle, with the effects around the ship.</summary>
static class BattleItems
{
    public static void Build(GameObject ship)
    {
        ItemInGamePlay items = new GameObject("Items").Add<ItemInGamePlay>();
        GameObject shield = items.objShied = TemplateParts.AddChild(ship, "ItemShield", active: false);
        items.objShieldBasic = Bubble(shield, "Basic", "effects/shield", "#6FD2FF");
        items.objShieldElemental = Bubble(shield, "Elemental", "effects/shield-hex", "#FFFFFF");
        MGElementalShield element = items.objShieldElemental.Add<MGElementalShield>();
        element.psShieldFire = ShipLooks.AddEffect(items.objShieldElemental, "Fire", "ShipBurned", Vector2.Zero);
        element.psShieldIce = ShipLooks.AddEffect(items.objShieldElemental, "Ice", "ShipChilled", Vector2.Zero);
        items.label = Label(shield);
    }

    static GameObject Bubble(GameObject shield, string name, string sprite, string color)
    {
        GameObject bubble = TemplateParts.AddChild(shield, name, active: false);
        GameObject picture = TemplateParts.AddChild(bubble, "Picture");
        SpriteRenderer light = TemplateParts.Light(picture, sprite, color, 6, "Player");
        // Brings the picture to a width of 1.9 whatever the sprite's size: a sprite 3.8 wide gets
        // the scale 0.5. A missing sprite counts as 1 wide, and the minimum of 0.1 prevents a
        // division by zero. Only the picture is scaled and spun, so effects attached to the bubble
        // itself keep their size and direction.
        picture.Transform.LocalScale = new Vector2(1.9f / Math.Max(0.1f, light.Sprite?.Size.X ?? 1));
        picture.Add<MGSpin>().speed = 30;
        return bubble;
    }

    static DownTimeShield Label(GameObject shield)
    {
        GameObject root = TemplateParts.AddChild(shield, "Time", new Vector2(0, -1.05f));
        Canvas canvas = root.Add<Canvas>();
        canvas.InWorld = true;
        canvas.SortingLayer = "Player";
        GameObject textObject = TemplateParts.AddChild(root, "Text");
        textObject.Add<UIRect>().SizeDelta = new Vector2(160, 40);
        Text text = textObject.Add<Text>();
        text.FontSize = 24;
        text.FontWeight = FontWeight.Bold;
        text.Color = Color.Hex("#BFEFFF");
        text.Outline = Color.Hex("#0A2A50");
        DownTimeShield label = root.Add<DownTimeShield>();
        label.text = text;
        return label;
    }
}
