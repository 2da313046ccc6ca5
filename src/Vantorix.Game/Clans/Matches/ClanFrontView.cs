/*
 * Subscribes to ClanMatches before requesting its state, so that the answer reaches Show, which
 * updates the dot.
 */
namespace Vantorix.Game;

/// <summary>On the own clan's page: the ways to its battle and to the tour.</summary>
public sealed class ClanFrontView : Component
{
    public GameObject dot = null!;

    protected override void Start()
    {
        ClanMatches.Changed.Add(Show);
        ClanMatches.Read();
    }

    /// <summary>
    /// The signal is static and outlives this component, so it would otherwise keep calling Show
    /// after destruction.
    /// </summary>
    protected override void OnDestroy() => ClanMatches.Changed.Remove(Show);

    void Show()
    {
        dot.SetActive(ClanMatches.HasNews);
        // ShowEnd marks the result as seen, so a hidden page must not use it up.
        if (GameObject.Active)
            ClanMatches.ShowEnd();
    }

    public void ClickBattle()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        PopupPvPClan.Instance.Open();
    }

    public void ClickTour()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        WaitScene.LoadScene(ClanTourManager.Scene);
    }
}
