namespace Vantorix.Game;

/// <summary>A bundle of gifts from the developers. Each set is a JSON text.</summary>
public class Award
{
    public string Tit = "";
    public string Set1 = "";
    public string Set2 = "";
    public string Set3 = "";

    public Award() { }

    public Award(string tit, string set1, string set2, string set3)
    {
        Tit = tit;
        Set1 = set1;
        Set2 = set2;
        Set3 = set3;
    }
}

/// <summary>Card ids in set 2, ship skin ids in set 3.</summary>
public class Set2
{
    public List<int> Data = [];
}

/// <inheritdoc cref="Set2"/>
public class Set3 : Set2;

/// <summary>A reward as shown on the gift screen.</summary>
public class AwardEntry
{
    public int id;
    public int data;
}

public partial class GAMESTATE
{
    /// <summary>The award being granted.</summary>
    public static Award award = new();
}
