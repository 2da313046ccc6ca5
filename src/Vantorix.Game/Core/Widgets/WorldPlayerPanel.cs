namespace Vantorix.Game;

/// <summary>
/// The parts of a panel in the world that shows a player and the player's ship. Other code fills them, except for the
/// picture of the ship.
/// </summary>
[AvailableForTemplates]
public class WorldPlayerPanel : Component
{
    public SpriteRenderer? AvatarRenderer;
    public WorldText? NameText;
    public WorldText? StarText;
    public WorldText? CombatPowerText;

    /// <summary>The ship shown on the panel.</summary>
    public int Ship = 1;

    public SpriteRenderer? ShipRenderer;

    /// <summary>The pictures of all ships, ship 1 first.</summary>
    public Sprite[] ShipSprites = [];
    public WorldText? LevelText;
    public WorldText? LimitText;
    public WorldText? PowerText;

    protected override void Update()
    {
        if (ShipRenderer != null && Ship <= ShipSprites.Length)
            ShipRenderer.Sprite = ShipSprites[Ship - 1];
    }
}
