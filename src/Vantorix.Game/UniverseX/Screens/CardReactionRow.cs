namespace Vantorix.Game;

/// <summary>
/// A row on a card. It shows a skill that the ship already has, and how its status effect reacts with that of the card.
/// </summary>
public sealed class CardReactionRow : Component
{
    public Image IconImage = null!;
    public Text ReactionText = null!;

    public void Show(UniverseXSkill other, EffectReaction reaction)
    {
        GameObject.SetActive(true);
        IconImage.Sprite = other.CardData.Icon;
        ReactionText.Value = reaction.DisplayName;
        ReactionText.Color = reaction.TextColor;
        Transform.TweenScale(1, 0.3f).From(0.3f).Ease(Ease.OutBack).RunWhilePaused();
    }
}
