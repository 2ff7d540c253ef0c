/*
 * Puts one boolean expression at a time into a small generic method and runs ExistsAnalyzer on it.
 * Null tests on the bare reference of an entity must give exactly one BRK001, the others nothing.
 */
using System.Collections.Immutable;
using Analyzers;
using Microsoft.CodeAnalysis;

namespace Tests;

public class ExistsAnalyzerTests
{
    [Theory]
    [InlineData("car == null")]
    [InlineData("null != car")]
    [InlineData("car is null")]
    [InlineData("car is not null")]
    [InlineData("car is { }")]
    [InlineData("car?.Name == \"\"")]
    [InlineData("(car ?? spare).IsEnabled")]
    [InlineData("(car ??= spare).IsEnabled")]
    [InlineData("hit == null")]
    [InlineData("any is null")]
    [InlineData("(car, 1) is (null, 1)")]
    public async Task Tests_that_miss_a_destroyed_object_are_refused(string test) => Assert.Equal("BRK001", Assert.Single(await Check(test)).Id);

    /// <summary>
    /// What keeps these quiet: OrNull stands before the null operator, the cast asks for the bare
    /// reference on purpose, neither side is a null literal, or the value is a string.
    /// </summary>
    [Theory]
    [InlineData("car.Exists()")]
    [InlineData("car.OrNull()?.Name == \"\"")]
    [InlineData("(car.OrNull() ?? spare).IsEnabled")]
    [InlineData("car.OrNull() is { } found && found.IsEnabled")]
    [InlineData("(object?)car is null")]
    [InlineData("car == spare")]
    [InlineData("text == null")]
    public async Task Others_are_left_alone(string test) => Assert.Empty(await Check(test));

    /// <summary>
    /// The expression becomes the whole body of Test, so it can use only these parameters and has
    /// to be a bool.
    /// </summary>
    static Task<ImmutableArray<Diagnostic>> Check(string test) => Findings.Of<ExistsAnalyzer>($$"""
        #nullable enable
        using Runtime;
        interface IHit : IEntity;
        class Car : Component
        {
            static bool Test<T>(Car? car, Car spare, IHit? hit, T? any, string? text) where T : Component => {{test}};
        }
        """);
}
