using static Vantorix.Game.AOEDamage.EFFECT;

namespace Vantorix.Game;

/// <summary>
/// Name and colour of the reaction between two status effects, for cards and enemies. Freezing only stops a bleeding
/// and does nothing else, so that pair has no name.
/// </summary>
public sealed record EffectReaction(AOEDamage.EFFECT One, AOEDamage.EFFECT Other, string Key, Color Light)
{
    static readonly EffectReaction[] All =
    [
        new(BURN, ZAP, "unix_meet_overload", Color.Hex("#FFE86A")),
        new(BURN, FREEZE, "unix_meet_melt", Color.Hex("#A8ECFF")),
        new(BURN, WOUND, "unix_meet_blood", Color.Hex("#FF7080")),
        new(BURN, POISON, "unix_meet_cloud", Color.Hex("#9AF06A")),
        new(FREEZE, ZAP, "unix_meet_shatter", Color.Hex("#7ADCFF")),
        new(WOUND, ZAP, "unix_meet_wound", Color.Hex("#FFA0C0")),
        new(WIND, BURN, "unix_meet_fan", Color.Hex("#FFB060")),
        new(WIND, FREEZE, "unix_meet_fan", Color.Hex("#C8F0E8")),
        new(WIND, POISON, "unix_meet_fan", Color.Hex("#C0F0A0")),
    ];

    public string DisplayName => Localize(Key);

    /// <summary>One reaction for each name.</summary>
    public static IEnumerable<EffectReaction> Kinds => All.DistinctBy(static reaction => reaction.Key);

    public static EffectReaction? Of(AOEDamage.EFFECT first, AOEDamage.EFFECT second)
    {
        foreach (EffectReaction reaction in All)
        {
            if ((reaction.One, reaction.Other) == (first, second) || (reaction.One, reaction.Other) == (second, first))
                return reaction;
        }
        return null;
    }

    /// <summary>Returns the first reaction between the status effects of two skills.</summary>
    public static EffectReaction? Of(UniverseXSkillSO first, UniverseXSkillSO second)
    {
        foreach (AOEDamage.EFFECT firstEffect in first.States)
        {
            foreach (AOEDamage.EFFECT secondEffect in second.States)
            {
                if (Of(firstEffect, secondEffect) is { } reaction)
                    return reaction;
            }
        }
        return null;
    }
}
