namespace Vantorix.Game;

/// <summary>
/// Copies the colour of another sprite, so that a body made of several sprites changes colour as a whole.
/// </summary>
public class ColorFollower : Component
{
    public SpriteRenderer FollowedSprite = null!;

    SpriteRenderer ownSprite = null!;

    protected override void Wake() => ownSprite = Get<SpriteRenderer>()!;

    protected override void LateUpdate()
    {
        if (FollowedSprite.Exists())
            ownSprite.Color = FollowedSprite.Color;
    }
}
