namespace Fernhollow.Model.Core;

/// <summary>The calls that only a development server answers.</summary>
public static class ApiCalls_Dev
{
    public static readonly Call<CheatRequestData, None> Cheat = new("api/user/cheat");
}
