using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Two posts that slide apart, with lightning that flashes on and off between them until one post is shot.
/// </summary>
public sealed class LightningPosts : Component
{
    const float SlideSeconds = 2;
    const float WarningSeconds = 0.7f;

    /// <summary>Distance that each post slides.</summary>
    public float SlideDistance = 3;

    /// <summary>Seconds for which the lightning is on, and then off; 0 for no lightning.</summary>
    public float LightningSeconds = 2;
    public Transform LeftPost = null!;
    public Transform RightPost = null!;
    public GameObject Lightning = null!;

    /// <summary>Thin line shown before each strike as a warning.</summary>
    public GameObject? WarningLine;

    protected override void OnEnable()
    {
        Lightning.SetActive(false);
        WarningLine?.SetActive(false);
        foreach (Transform post in new[] { LeftPost, RightPost })
        {
            post.LocalPosition = Vector2.Zero;
            post.GameObject.SetActive(true);
        }
        LeftPost.TweenLocalX(-SlideDistance, SlideSeconds);
        RightPost.TweenLocalX(SlideDistance, SlideSeconds);
        if (LightningSeconds > 0)
            StartRoutine(RunLightningCycle());
    }

    /// <summary>Ends the trap when a post has been shot.</summary>
    protected override void Update()
    {
        if (LeftPost.GameObject.IsActiveSelf && RightPost.GameObject.IsActiveSelf)
            return;
        foreach (Transform post in new[] { LeftPost, RightPost })
            BattleEffects.Spawn("EnemyBombExplosion", post.Position);
        Pools.Despawn(GameObject);
    }

    IEnumerator RunLightningCycle()
    {
        yield return Wait.Seconds(SlideSeconds);
        while (true)
        {
            WarningLine?.SetActive(true);
            yield return Wait.Seconds(WarningSeconds);
            WarningLine?.SetActive(false);
            Lightning.SetActive(true);
            yield return Wait.Seconds(LightningSeconds);
            Lightning.SetActive(false);
            yield return Wait.Seconds(LightningSeconds - WarningSeconds);
        }
    }
}
