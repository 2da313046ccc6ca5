namespace Vantorix.Game;

/// <summary>Whether another game of the maker is installed. On a desktop nobody can tell.</summary>
public static class PackageUtils
{
    public static bool CheckInstalled(string package) => false;
}
