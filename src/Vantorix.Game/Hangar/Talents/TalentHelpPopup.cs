namespace Vantorix.Game;

/// <summary>The help popup of the talent screen.</summary>
public class TalentHelpPopup : SingletonPopup<TalentHelpPopup>
{
    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    /// <summary>
    /// Afterwards, pays the compensation for pieces that have become useless. Usually the talent screen does this when
    /// it opens, but on the first visit, it shows this popup instead.
    /// </summary>
    public override void Hide() => Hide(PieceCompensation.PayStonesAndShow);
}
