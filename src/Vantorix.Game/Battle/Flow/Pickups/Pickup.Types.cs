namespace Vantorix.Game;

/// <summary>The type and the look of a pickup.</summary>
public partial class Pickup
{
    static readonly Color PowerLight = Color.FromHex("#8CFF90B0");
    static readonly Color SuperLight = Color.FromHex("#FFC83CC0");
    static readonly Color ShipLight = Color.FromHex("#6FC8FFB0");

    /// <summary>
    /// Turns the pickup into one of the given type, and counts it as dropped. If the player may not change the ship, a
    /// ship becomes a power-up.
    /// </summary>
    /// <param name="forcedSkin">The skin that comes with a ship; -1 for the one the player has chosen.</param>
    public virtual void SetType(int type, int forcedSkin = -1)
    {
        Type = type;
        ForcedSkin = forcedSkin;
        BattleManager battle = BattleManager.Instance;
        battle.ExpertItems.OnPickupDropped(this, IsShip(Type));
        if (IsShip(Type))
        {
            CountShipDrop();
            if (!battle.Mode.ShipRules.CanChange)
                Type = PowerUp;
        }
        if (Type == PowerUp && RollTwinPower())
            Type = TwinPowerUp;
        ProtectEvolvedShip();
        ShowPicture();
        ShowSkinStar();
        if (Picture.Get<PickupShine>() is { } shine)
            shine.Rays.Color = GetLightColor();
        MoveInsideField();
    }

    void ShowPicture()
    {
        if (Type >= 0 && Type < Sprites.Length)
            Picture.Sprite = Sprites[Type];
    }

    void MoveInsideField()
    {
        const float Edge = 3.7f;
        const float InsideEdge = 3.6f;
        Vector2 position = Transform.Position;
        if (MathF.Abs(position.X) >= Edge)
            Transform.Position = new Vector2(MathF.CopySign(InsideEdge, position.X), position.Y);
    }

    Color GetLightColor()
    {
        if (IsShip(Type))
            return ShipLight;
        return Type == SuperMode ? SuperLight : PowerLight;
    }

    void CountShipDrop()
    {
        // All merged ships share a counter.
        int ship = Math.Min(GetShip(Type), Ships.FirstMergedShip);
        if (ship >= 1)
            BattleDrops.ShipDropCounts[ship]++;
        else
            Log.Error($"There is no drop counter for the pickup type {Type}");
    }

    /// <summary>
    /// Decides at random whether a power-up counts twice. This needs an upgrade of the current ship. For a ship with
    /// limit level 12, the chance is 20 percent.
    /// </summary>
    static bool RollTwinPower()
    {
        const int BaseChancePercent = 8;
        if (!PlayerController.HasInstance)
            return false;
        int ship = PlayerController.Instance.CurrentShip;
        if (!PlayerHangar.HasTwinPower(ship))
            return false;
        // The fraction is dropped, so the technology only has an effect from 100 percent on.
        int techFactor = (int)(1 + TechProgress.GetStrength(TechId.TwinPower) * 0.01f);
        int chancePercent = (BaseChancePercent + Ships.GetBattleLimitLevel(ship)) * techFactor;
        return GameRandom.Range(0, 100) < chancePercent;
    }

    /// <summary>Shows a star in the colours of the skin that the ship will have.</summary>
    void ShowSkinStar()
    {
        if (SkinIcon == null)
            return;
        int skin = 0;
        if (IsShip(Type))
            skin = ForcedSkin >= 0 ? Math.Max(1, ForcedSkin) : BattleSkins.GetSkin(GetShip(Type));
        SkinIcon.GameObject.SetActive(skin > 0);
        if (skin > 0)
            SkinIcon.Sprite = Sprite.Load("icons/star", ShipLooks.GetPalette(skin));
    }

    /// <summary>Returns the type of pickup that contains a ship.</summary>
    public static int GetTypeForShip(int ship) =>
        ship <= NormalShipCount ? FirstShip + ship - 1 : FirstMergedShip + ship - NormalShipCount - 1;

    /// <summary>Returns the ship that a type of pickup contains.</summary>
    internal static int GetShip(int type) =>
        type < FirstMergedShip ? type - FirstShip + 1 : type - FirstMergedShip + NormalShipCount + 1;
}
