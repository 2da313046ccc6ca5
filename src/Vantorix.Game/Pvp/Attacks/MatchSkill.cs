namespace Vantorix.Game;

/// <summary>
/// The skills with which ships attack opponents in matches. A ship has such a skill with its third or fifth skin, so
/// the skills are numbered like these skins. Two expert items can lend a skill to a ship that has another skin.
/// </summary>
static class MatchSkill
{
    public const int None = 0;
    public const int OfThirdSkin = 3;
    public const int OfFifthSkin = 5;

    /// <summary>Returns the skill that belongs to a skin. Only ship 1 has none with its third skin.</summary>
    public static int Of(int ship, int skin) =>
        skin switch
        {
            OfThirdSkin when ship > 1 => OfThirdSkin,
            OfFifthSkin => OfFifthSkin,
            _ => None,
        };

    /// <summary>Returns the skill that an expert item lends to a ship.</summary>
    /// <param name="isLending">Called for each item that could do so, until one does.</param>
    public static int FindLentSkill(int ship, Func<ExpertItemId, bool> isLending)
    {
        if (ship > 1 && isLending(ExpertItemId.ZorvaneCore))
            return OfThirdSkin;
        return isLending(ExpertItemId.PredatorCore) ? OfFifthSkin : None;
    }

    /// <summary>
    /// Whether the skill attacks nobody, but supports its own pilot and the partner. Only the fifth skin of ship 10 has
    /// such a skill.
    /// </summary>
    public static bool IsForSupport(int ship, int skill) => ship == 10 && skill == OfFifthSkin;
}
