using static Vantorix.Game.StatusEffectType;

namespace Vantorix.Game;

/// <summary>
/// Name and colour of the reaction between two status effects, for cards and enemies. Freezing and wounds have none,
/// because freezing only stops the bleeding.
/// </summary>
public sealed record EffectReaction(StatusEffectType First, StatusEffectType Second, string TextKey, Color TextColor)
{
    static readonly EffectReaction[] All =
    [
        new(Burn, Zap, "universe_x_reaction_overload", Color.FromHex("#FFE86A")),
        new(Burn, Freeze, "universe_x_reaction_melt", Color.FromHex("#A8ECFF")),
        new(Burn, Wound, "universe_x_reaction_blood", Color.FromHex("#FF7080")),
        new(Burn, Poison, "universe_x_reaction_cloud", Color.FromHex("#9AF06A")),
        new(Freeze, Zap, "universe_x_reaction_shatter", Color.FromHex("#7ADCFF")),
        new(Wound, Zap, "universe_x_reaction_wound", Color.FromHex("#FFA0C0")),
        new(Wind, Burn, "universe_x_reaction_fan", Color.FromHex("#FFB060")),
        new(Wind, Freeze, "universe_x_reaction_fan", Color.FromHex("#C8F0E8")),
        new(Wind, Poison, "universe_x_reaction_fan", Color.FromHex("#C0F0A0")),
    ];

    public string DisplayName => Localize(TextKey);

    /// <summary>Only one of the reactions with the same name.</summary>
    public static IEnumerable<EffectReaction> OnePerName => All.DistinctBy(static reaction => reaction.TextKey);

    public static EffectReaction? Find(StatusEffectType first, StatusEffectType second)
    {
        foreach (EffectReaction reaction in All)
        {
            bool isSame = reaction.First == first && reaction.Second == second;
            bool isReversed = reaction.First == second && reaction.Second == first;
            if (isSame || isReversed)
                return reaction;
        }
        return null;
    }

    /// <summary>Returns the first reaction between the status effects of two skills.</summary>
    public static EffectReaction? Find(UniverseXSkillData first, UniverseXSkillData second)
    {
        foreach (StatusEffectType firstEffect in first.StatusEffects)
        {
            foreach (StatusEffectType secondEffect in second.StatusEffects)
            {
                if (Find(firstEffect, secondEffect) is { } reaction)
                    return reaction;
            }
        }
        return null;
    }
}
