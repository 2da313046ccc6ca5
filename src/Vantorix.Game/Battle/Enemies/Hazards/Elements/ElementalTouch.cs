namespace Vantorix.Game;

/// <summary>What heat, cold, current and acid do to the ship that they touch.</summary>
public static class ElementalTouch
{
    const float DisruptedFor = 3.5f, CorrodedFor = 300;

    /// <summary>The hottest and the coldest that a shield of the same element lets through is half.</summary>
    public static float Felt(float change) => TheShip.Controls?.shieldType == (change > 0 ? ShieldType.Fire : ShieldType.Ice) ? change / 2 : change;

    /// <summary>Usually all that heats the ship in a frame shares one limit.</summary>
    public static void Heat(float change, bool isUnlimited = false)
    {
        if (change == 0 || TheShip.Body is not { } ship)
            return;
        if (isUnlimited)
            ship.temperature += Felt(change);
        else
            ship.AddTempInFrame(Felt(change));
    }

    public static void Afflict(ElementType element)
    {
        if (TheShip.Controls is not { } ship)
            return;
        ElementLesson.Tell(element);
        if (element == ElementType.Electro)
            ship.ApplyDebuff(PlayerDebuff.Disrupted, DisruptedFor, canStack: true);
        if (element != ElementType.Acid)
            return;
        ship.ApplyDebuff(PlayerDebuff.Corroded, CorrodedFor, canStack: true);
        TheShip.Body?.AddGooInFrame(Player.gooPerHit);
    }
}

/// <summary>The first touch of each element in a player's life comes with a word on what to do about it.</summary>
static class ElementLesson
{
    static readonly Dictionary<ElementType, string> Words = new()
    {
        [ElementType.Fire] = "element_fire",
        [ElementType.Ice] = "element_ice",
        [ElementType.Electro] = "element_electro",
        [ElementType.Acid] = "element_acid",
    };

    public static void Tell(ElementType element)
    {
        // Of the elements only lightning is felt through a shield.
        if (element != ElementType.Electro && TheShip.Body is { IsSealed: true })
            return;
        string mark = "KnowsElement" + (int)element;
        // While something else is being read, the next touch will do.
        if (!Words.TryGetValue(element, out string? key) || MGEncryptedData.GetInt(mark) != 0 || GameManager.Instance?.hud is not { StillSpeaks: <= 0 } hud)
            return;
        MGEncryptedData.SetInt(mark, 1);
        hud.ShowDialog(Say(key));
    }
}
