namespace Vantorix.Game;

/// <summary>Detects responses that arrive out of order. One that comes after the response to a later request is outdated.</summary>
sealed class AnswerOrder
{
    int asked, heard;

    public int Ask() => ++asked;

    /// <summary>Returns false if the response is outdated.</summary>
    public bool Hear(int turn)
    {
        if (turn < heard)
            return false;
        heard = turn;
        return true;
    }
}
