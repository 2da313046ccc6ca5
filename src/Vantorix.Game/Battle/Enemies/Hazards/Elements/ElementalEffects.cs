namespace Vantorix.Game;

/// <summary>
/// Applies the elements to the ship. Fire and ice only change its temperature. Electricity and acid weaken it.
/// </summary>
public static class ElementalEffects
{
    const float DisruptionSeconds = 3.5f;
    const float CorrosionSeconds = 300;

    /// <summary>
    /// Returns the temperature change that the ship feels: half of it behind a shield of the same element.
    /// </summary>
    public static float ReduceByShield(float change)
    {
        ShieldType protectingShield = change > 0 ? ShieldType.Fire : ShieldType.Ice;
        return TheShip.Controller?.ShieldType == protectingShield ? change / 2 : change;
    }

    /// <summary>Heats or cools the ship. <see cref="ShipTemperature"/> limits the change in one frame.</summary>
    public static void ChangeTemperature(float change)
    {
        if (change != 0)
            TheShip.Player?.Temperature.Add(ReduceByShield(change));
    }

    /// <summary>
    /// Applies everything but the temperature, which is changed separately because its amount differs by attack.
    /// </summary>
    public static void ApplyElement(ElementType element)
    {
        if (TheShip.Controller is not { } ship)
            return;
        ElementHint.ShowOnce(element);
        switch (element)
        {
            case ElementType.Electro:
                ship.Debuffs.Apply(PlayerDebuff.Disrupted, DisruptionSeconds);
                break;
            case ElementType.Acid:
                ship.Debuffs.Apply(PlayerDebuff.Corroded, CorrosionSeconds);
                TheShip.Player?.Acid.Add(ShipAcid.AmountPerHit);
                break;
        }
    }
}

/// <summary>Shows a one-time hint on how to handle an element, when it first touches the player's ship.</summary>
static class ElementHint
{
    static readonly Dictionary<ElementType, string> TextKeys = new()
    {
        [ElementType.Fire] = "element_fire",
        [ElementType.Ice] = "element_ice",
        [ElementType.Electro] = "element_electro",
        [ElementType.Acid] = "element_acid",
    };

    public static void ShowOnce(ElementType element)
    {
        // Only lightning gets through a shield, so a shielded ship does not feel the others.
        if (element != ElementType.Electro && TheShip.Player is { Protection.IsActive: true })
            return;
        string shownKey = "KnowsElement" + (int)element;
        if (!TextKeys.TryGetValue(element, out string? textKey) || SaveData.GetInt(shownKey) != 0)
            return;
        // If another hint is on screen, wait for the next contact.
        if (BattleManager.Instance?.Hud is not { MessageSecondsLeft: <= 0 } hud)
            return;
        SaveData.SetInt(shownKey, 1);
        hud.ShowMessage(Localize(textKey));
    }
}
