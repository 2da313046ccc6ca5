namespace Vantorix.Game;

/// <summary>The type and the look of a pickup.</summary>
public partial class BonusController
{
    static readonly Color PowerLight = Color.Hex("#8CFF90B0");
    static readonly Color SuperLight = Color.Hex("#FFC83CC0");
    static readonly Color ShipLight = Color.Hex("#6FC8FFB0");

    public virtual void SetType(int typeBonus, int forcedSkin = -1)
    {
        type = typeBonus;
        this.forcedSkin = forcedSkin;
        GameManager battle = GameManager.Instance;
        battle.lastBonusDropped = this;
        if (IsAnyShip(type))
        {
            CountShip();
            battle.numWavesNoShip = 0;
            battle.droppedShipInWave = true;
            if (IsShipFixed)
                type = BULLET_ITEM_INDEX;
        }
        if (type == BULLET_ITEM_INDEX && RollTwinPower())
            type = TWIN_POWER;
        if (type == TWIN_POWER)
            picture.Sprite = spritesTwinPower.ElementAtOrDefault(PlayerController.Instance.typeBull) ?? picture.Sprite;
        else if (type >= 0 && type < sprites.Length)
            picture.Sprite = sprites[type];
        ShowSkin();
        if (picture.Get<PickupShine>() is { } shine)
            shine.light.Color = LightColor();
        Vector2 position = Transform.Position;
        if (MathF.Abs(position.X) >= Edge)
            Transform.Position = new Vector2(MathF.CopySign(InsideEdge, position.X), position.Y);
    }

    Color LightColor()
    {
        if (IsAnyShip(type))
            return ShipLight;
        return type == SUPER_ITEM_INDEX ? SuperLight : PowerLight;
    }

    void CountShip()
    {
        int ship = type < SHIP_11_INDEX ? type : SHIP_10_INDEX + 1;
        if (type >= 0 && ship < GAMESTATE.turnDropSpaceShip.Count)
            GAMESTATE.turnDropSpaceShip[ship]++;
        else
            Log.Error($"GAMESTATE.turnDropSpaceShip.Length = {GAMESTATE.turnDropSpaceShip.Count} typeBonus = {type}");
    }

    static bool RollTwinPower()
    {
        if (!PlayerController.instanceExists)
            return false;
        int ship = PlayerController.Instance.typeBull + 1;
        if (ItemManager.GetTwinPower(ship) != 1)
            return false;
        // The technology only has an effect from 100 percent on.
        int factor = (int)(1 + TechManager.GetTechStat(TechID.POWER_OF_REVIVAL) * 0.01f);
        return Rng.Range(0, 100) < (Ships.BattleLimit(ship) + 8) * factor;
    }

    /// <summary>Shows a star in the colours of the skin that the ship will have.</summary>
    void ShowSkin()
    {
        if (skinIcon == null)
            return;
        int skin = 0;
        if (IsAnyShip(type))
            skin = forcedSkin >= 0 ? Math.Max(1, forcedSkin) : ItemManager.SkinOf(ShipIndexOf(type) + 1);
        skinIcon.GameObject.SetActive(skin > 0);
        if (skin > 0)
            skinIcon.Sprite = Sprite.Load("icons/star", ShipLooks.PaletteOf(skin));
    }

    /// <summary>
    /// Returns the index of the ship in a pickup. Three types that are not ships come between ships 10 and 11.
    /// </summary>
    static int ShipIndexOf(int type) => type > TWIN_POWER ? type - 3 : type;

    /// <summary>Returns the type of pickup that contains a ship, given the ship's number.</summary>
    public static int TypeOfShip(int ship) =>
        ship <= NormalShips ? SHIP_1_INDEX + ship - 1 : SHIP_11_INDEX + ship - NormalShips - 1;

    public void SuperPower()
    {
        type = SUPER_ITEM_INDEX;
        picture.Sprite = sprites[SUPER_ITEM_INDEX];
    }
}
