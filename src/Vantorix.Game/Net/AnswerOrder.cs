namespace Vantorix.Game;

/// <summary>Answers overtake each other on their way. One that comes after the answer to a later question tells how things stood before.</summary>
sealed class AnswerOrder
{
    int asked, heard;

    public int Ask() => ++asked;

    /// <summary>False if it was overtaken.</summary>
    public bool Hear(int turn)
    {
        if (turn < heard)
            return false;
        heard = turn;
        return true;
    }
}
